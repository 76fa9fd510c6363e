#include "ui/lists/scrollrectdata.h"

DESCRIBE(scrollrectdata, Record)
