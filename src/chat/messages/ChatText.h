// ChatText: how what people wrote stands in the lists and bubbles of a room.
#pragma once

class ChatText {
public:
    // Their tags show as letters; emoji that came large are as large as the others.
    static std::string Shown(const std::string& content);
};
