// CourseTime: the server's time, by which traps take turns and launchers shoot. Else somebody would be struck by what
// the others don't see.
#pragma once

namespace CourseTime {

double Now();
// Seconds until something that happens again and again is due for everybody, whenever they came. Never at once.
double UntilNext(double pause);

} // namespace CourseTime
