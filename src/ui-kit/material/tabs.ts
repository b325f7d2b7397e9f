/*
 * Exports Material's tabs with defaults: they keep their natural width and switch within 200
 * milliseconds.
 */
import { NgModule } from '@angular/core';
import { MAT_TABS_CONFIG, type MatTabsConfig, MatTabsModule } from '@angular/material/tabs';

const config: MatTabsConfig = { stretchTabs: false, animationDuration: '200ms' };

@NgModule({ exports: [MatTabsModule], providers: [{ provide: MAT_TABS_CONFIG, useValue: config }] })
export class TabsModule {}
