// CommadTable: the class of the command for each message id.
#pragma once

#include "net/socket/ICommads.h"
#include "net/socket/Opcode.h"

#include <span>

struct CommadRow {
    Network::Opcode id;
    std::string_view commad;
    enum Empty { Read, Ignored } empty = Read; // what becomes of a message without a body

    Shared<ICommads> Make() const;
    // Hands the message to scripts that play cards or hold lessons; throws for all others.
    static Shared<ICommads> ForScripts(Network::Opcode id);
};

std::span<const CommadRow> CommadTable();

// For messages that ask nothing of the client.
class IgnoredCommad final : public ICommads {
    DESCRIBED(IgnoredCommad)
    void Execute(const Any&) override {}
};
