#include "player/CameraInputTouch.h"

DESCRIBE(CameraInputTouch, Behaviour)
