// MessageForms: which messages of the shared bus take data. A new one that does goes into the first
// list of MessageForms.cpp.
#pragma once

enum class MessageForm {
    Plain,
    WithData,
    Free // of messages that only the scripts use: as they like
};

MessageForm FormOfMessage(int id);
