/*
 * Turns a node about its z axis by speed times frame time, so the pace is the same at any frame
 * rate.
 */
#include "ui/widgets/Spinner.h"

DESCRIBE(Spinner, Behaviour, FIELDS(Progress, RotationSpeed))

void Spinner::PerFrame() { Progress->Turn({0, 0, RotationSpeed * Clock::FrameTime()}); }
