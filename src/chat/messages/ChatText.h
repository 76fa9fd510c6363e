// ChatText: how what people wrote stands in the lists and bubbles of a room, and in the inbox.
#pragma once

class ChatText {
public:
    // Their tags show as letters; emoji that came large are as large as the others.
    static std::string Shown(const std::string& content);
    // The same for what the server tells, in the user's language: `format` with its names, if there is one.
    static std::string Notice(const std::string& content, const std::string& format,
                              const List<Text>& params);
    static const char* NameOf(int sub_type); // of messages without words: "照片"; translate it
};
