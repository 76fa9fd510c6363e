// GiftMessage: one gift that somebody in a room gives somebody else, as everybody there hears of it. It travels as a
// text whose fields have "|" between them.
#pragma once

struct CFG_Vantor_Gifts;

struct GiftMessage {
    struct Person {
        std::string id, name, avatar; // the address of the head picture
    };
    Person from, to;
    static constexpr int Most = 9999; // that anybody is shown
    int count = 1;
    std::string gift; // its id

    // Anybody may have written it: none for what is no gift.
    static std::optional<GiftMessage> Read(const std::string& text);
    std::string SendUser() const; // all but the gift
    std::string Write() const;

    Shared<CFG_Vantor_Gifts> Row() const; // none for one that the designers don't know
    bool FillsScreen() const;             // of the two whom it concerns
};
