/** "Anna Wintermoor, Freight Planner @ City of Elmsund" */
export function visitorSummary(name: string, jobTitle = '', companyName = ''): string {
  return [[name, jobTitle].filter(Boolean).join(', '), companyName].filter(Boolean).join(' @ ');
}
