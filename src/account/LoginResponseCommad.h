// LoginResponseCommad: the game server has answered the login, the first as well as each one after a
// lost link.
#pragma once

#include "net/socket/ICommads.h"
#include "proto/user.pb.h"

class LoginResponseCommad final : public MessageCommad<Protos::LoginResponse> {
    DESCRIBED(LoginResponseCommad)
    void Handle(const Protos::LoginResponse& response) override;
};
