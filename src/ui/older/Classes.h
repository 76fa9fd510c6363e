/*
 * Declares the one function that registers the older UI classes.
 */
#pragma once

void RegisterOlderUiClasses();
