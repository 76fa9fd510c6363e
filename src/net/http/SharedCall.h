// SharedCall: the one way to ask the API for something. A call says where, with what, who gets the
// answer, and who hears of it when the server refuses or sends something else:
//
//   SharedCall::Ask(PROTOCOLS::giftsSend, {{"uid", uid}, {"gifts_num", count}},
//                   SharedCall::Read("accepter", done), {this, &GiftView::OnRefused});
//
// Instead of Read() any callback takes the whole reply. The spinner turns until the answer, unless
// `Asking::Quiet` comes last. Coins and diamonds in the reply are on the account before anybody hears.
#pragma once

#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"

#include <concepts>

namespace SharedCall {

class Form : public Map<std::string, std::string> {
public:
    struct Field {
        Field(std::string name, std::string value)
            : name(std::move(name)), value(std::move(value)) {}
        template <std::integral I>
            requires(!std::same_as<I, bool>) // each server has its own idea of them
        Field(std::string name, I value) : Field(std::move(name), ToText(value)) {}
        std::string name, value;
    };
    Form() = default;
    Form(const Map<std::string, std::string>& fields) : Map(fields) {}
    Form(std::initializer_list<Field> fields) {
        for (const Field& field : fields)
            (*this)[field.name] = field.value;
    }
};

// Takes what it wants from a reply and says whether it was there.
class Reading {
public:
    explicit Reading(std::function<bool(const Json&)> read) : read_(std::move(read)) {}
    bool operator()(const Json& reply) const { return read_(reply); }
    Callback<Json> Or(const Callback<Json>& failed) const;

private:
    std::function<bool(const Json&)> read_;
};

void Ask(const std::string& path, const Form& form, const Callback<Json>& done,
         const Callback<Json>& failed, Asking how = Asking::Busy);
void Ask(const std::string& path, const Form& form, const Reading& done,
         const Callback<Json>& failed, Asking how = Asking::Busy);

inline Asking BusyIf(bool isload) { return isload ? Asking::Busy : Asking::Quiet; }

// Tells the user, unless they know already.
void SayRefused(const Json& refusal);

// For an answer, or a refusal, that changes nothing on the screen. But whoever waited behind the busy sign
// reads that it was refused.
inline void Ignore(const Json&) {}

// What stands at a place of the reply: "friend", or "friend.list" in the object "friend"; "" is all of it.
const Json& Find(const Json& reply, std::string_view place);
bool LogMissing(std::string_view place); // false

template <class R>
List<Shared<R>> Rows(const Json& array) {
    List<Shared<R>> rows = List<Shared<R>>::Empty();
    for (const Json& item : array.Items())
        if (auto row = engine::FromJson<R>(item))
            rows.push_back(row);
    return rows;
}

// Hands on one record, or a list of them.
template <class R>
Reading Read(const char* place, const Callback<Shared<R>>& callback) {
    return Reading([=](const Json& reply) {
        auto record = engine::FromJson<R>(Find(reply, place));
        if (!record)
            return LogMissing(place);
        callback(record);
        return true;
    });
}
template <class R>
Reading Read(const char* place, const Callback<List<Shared<R>>>& callback) {
    return Reading([=](const Json& reply) {
        const Json& rows = Find(reply, place);
        if (!rows.IsArray() && !rows.IsNull()) // some servers leave out what is empty
            return LogMissing(place);
        callback(Rows<R>(rows));
        return true;
    });
}

} // namespace SharedCall
