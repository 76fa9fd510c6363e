/*
 * Describes two records and builds a step through its base class.
 */
#include "games/werewolf/LRSEvent.h"
#include "games/werewolf/LRSUser.h"
#include "proto/werewolf.pb.h"

DESCRIBE(LRSUser, Record)
DESCRIBE(LRSEvent, Record)

LRSEvent::LRSEvent(const Protos::WEvent& event) : TableEvent(event) {}
