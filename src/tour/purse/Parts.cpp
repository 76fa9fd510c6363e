/*
 * Adds no walks for the purse: its table is empty.
 */
#include "tour/Parts.h"

TourParts PurseParts() { return {}; }
