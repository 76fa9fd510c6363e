/*
 * Constructs the two game records, one from a user id and a seat, the other from a server event.
 */
#include "games/spacewolf/SKEvent.h"
#include "games/spacewolf/SKUser.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKUser, Record)
DESCRIBE(SKEvent, Record)

SKUser::SKUser(const std::string& userid, int seat) : UserId(userid), Sit(seat) {}
SKUser::~SKUser() = default;

SKEvent::SKEvent(const Protos::SEvent& event) : TableEvent(event) {}
