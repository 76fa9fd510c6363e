#include "components/motion/TweenComponent.h"

DESCRIBE(TweenComponent, ComponentUniBase)
