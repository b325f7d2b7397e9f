export class RouteState {
  constructor(
    readonly name: string,
    readonly config: object = {},
  ) {}
}
