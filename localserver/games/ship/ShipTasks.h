// ShipTasks: what there is to do on the ship, by the table that clients have, too. Each has one task at a time.
#pragma once

#include "proto/spacewolf.pb.h"

namespace ShipTasks {

// The next one of whoever sits there and has done `done` before. All begin with another one.
Protos::STask Next(std::uint32_t seat, std::uint32_t done);

// "" counts one more step of it; `end` is which of several things was found, and each counts once.
std::string Advance(Protos::STask& task, const std::string& end);

} // namespace ShipTasks
