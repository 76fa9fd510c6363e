// DateTime: a date and time of day, of whatever clock the one who gives it tells.
#pragma once

#include <chrono>

using DateTime = std::chrono::local_time<std::chrono::milliseconds>;
