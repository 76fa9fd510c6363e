// SharedKeys: what people share in a room, by its key, and who it is for. A feature says in its area's
// Classes.cpp what it hears:
//
//   SharedKeys::Hear<Protos::MoxClipSync>("PushMoxPlayClip", &OnClip);
//   SharedKeys::Hear<Protos::TakeRideSync>("TakeRideSync_", &TakeRideComponent::NetSync, Lasting::Yes,
//                                          &Protos::TakeRideSync::Isexecute);
//   SharedKeys::HearText("VehicleUserClear", &VehicleManager::OnUserClear);
//
// List a new key with its message in proto/SyncKeys.cpp: for those the server checks who is speaking, by the id
// that the message names.
#pragma once

#include "proto/Message.h"

#include <map>

struct SharedBy {
    std::string userId;     // for what came by Sharing::Push: whom the message names
    bool isInitial = false; // they were at it when the user came
    bool isLate = false;    // they shared it while the user had no link, or didn't see them yet
    // What happened then is over. What people wear, hold or are at isn't.
    bool IsOver() const { return isInitial || isLate; }
};

// Whether people are at something until they share its end. Who comes later hears of it, and so does who had no link.
// What the user set under such a key (SetUserRequest) is told again by each login.
enum class Lasting {
    No,
    Yes,
    Along // they bring it into the room, too
};

class SharedKeys {
public:
    // `isAtIt` is a field of the message or a function: false when it tells of an end.
    template <class M>
    static void Hear(std::string_view key, void (*hear)(const M&, const SharedBy&),
                     Lasting lasting = Lasting::No,
                     const std::function<bool(const M&)>& isAtIt = {}) {
        auto read = [hear](const std::string& bytes, const SharedBy& by) {
            auto message = M::Parse(bytes);
            if (!message)
                throw Error(message.error());
            hear(*message, by);
        };
        auto isEnd = [isAtIt](const std::string& bytes) {
            return isAtIt && !isAtIt(M::Parse(bytes).value_or(M()));
        };
        Add(key, {read, isEnd, &SenderOf<M>, lasting});
    }
    static void HearText(std::string_view key, void (*hear)(const std::string&, const SharedBy&)) {
        Add(key, {hear});
    }

    // Hands a value to whoever hears keys like this. Damaged ones are logged.
    static void Tell(const std::string& key, const std::string& bytes, const SharedBy& by);

    static bool IsLasting(const std::string& key);
    // The lasting ones among them, at least so much. Servers keep no order. What people have ended comes first, or it would
    // end what they are at now. The rest comes as the features hear it: a place on a board needs the board.
    static std::vector<std::string> LastingIn(const Map<std::string, std::string>& values,
                                              Lasting least = Lasting::Yes);
    // Who is at what this tells of, or at most has brought along; "" when nobody is.
    static std::string WhoIsAt(const std::string& key, const std::string& bytes,
                               Lasting most = Lasting::Along);

private:
    struct Hearer {
        std::function<void(const std::string&, const SharedBy&)> hear;
        std::function<bool(const std::string& bytes)> isEnd = {};
        std::string (*senderOf)(const std::string& bytes) = nullptr;
        Lasting lasting = Lasting::No;
        std::size_t place = 0; // who registered first hears first
    };
    static std::map<std::string, Hearer, std::less<>>& All();
    static void Add(std::string_view key, Hearer hearer);
    // None when nobody hears it. Some keys end in the id of a user, "TakeRideSync_1002".
    static const Hearer* Find(std::string_view key, std::string* userId = nullptr);

    template <class M>
    static std::string SenderOf(const std::string& bytes) {
        auto message = M::Parse(bytes).value_or(M());
        if constexpr (requires { message.SendUserID; })
            return message.SendUserID;
        else if constexpr (requires { message.Userid; })
            return message.Userid;
        else if constexpr (requires { message.UserId; })
            return message.UserId;
        else
            return "";
    }
};
