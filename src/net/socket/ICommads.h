// ICommads: a command handles the game server's messages of one id. To add one, write
//
//   class RoomJoinPushCommad final : public MessageCommad<Protos::RoomJoinPush> {
//       DESCRIBED(RoomJoinPushCommad)
//       void Handle(const Protos::RoomJoinPush& push) override;
//   };
//   DESCRIBE(RoomJoinPushCommad, ICommads) // .cpp
//
// and put it on its area's list, Classes.cpp. CommadTable.cpp knows the id that its name belongs to.
#pragma once

class ICommads : public Record {
    DESCRIBED(ICommads)
    // `body` is a std::string, or nothing when the message has none; `true` for the connection itself.
    virtual void Execute(const Any& body) = 0;

    bool ignoresEmpty = false; // a message without a body; the table says so
};

template <class M>
class MessageCommad : public ICommads {
public:
    virtual void Handle(const M& message) = 0;

    void Execute(const Any& body) final {
        if (ignoresEmpty && !body)
            return;
        auto message = M::Parse(body.As<std::string>()); // no body: every field at its default
        if (!message)
            throw Error(message.error());
        Handle(*message);
    }
};
