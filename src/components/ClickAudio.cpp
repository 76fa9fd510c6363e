#include "components/ClickAudio.h"

DESCRIBE(ClickAudio, Behaviour)
