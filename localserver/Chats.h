// Chats: what two people have written to each other. Clients bring their messages to each other over the game server;
// here they are kept, and those brought that come from nobody's client.
#pragma once

class Account;

class Chats {
public:
    enum Kind {
        Words = 1,
        Present = 6,
        RoomInvitation = 9,
        Coins,
        Diamonds,
        IntoTeam,
        Photo = 98,
        Film
    };

    // The oldest first. Each has its "message_id", "from", "sub_type", "content", "extend" and "create_time".
    static const Json& Between(const Account& one, const Account& other);
    // As the API tells the reader of one.
    static Json About(const Json& message, const Account& reader);

    // Gives the message, with its id, unless it has one.
    static Json Keep(Account& from, Account& to, const Json& message);
    static void Bring(const Account& to, const Json& message);

    static bool AreStrangers(const Account& reader, const std::string& partnerId); // to the reader
    static int Unread(const Account& reader, const Account& partner);
    static void SetRead(Account& reader, const Account& partner);
    static void Delete(Account& reader, const Account& partner); // for the reader
};
