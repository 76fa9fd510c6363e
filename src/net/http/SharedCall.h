// SharedCall: how the calls of WebController ask, and what they make of a reply.
#pragma once

#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"

namespace SharedCall {

using Form = Map<std::string, std::string>;

inline void Ask(const char* path, const Form& form, bool isload, const Callback<Json>& done,
                const Callback<Json>& failed = {}) {
    WebManager::GetInstance()->HttpPostRequest_Send(path, form, done, failed, isload, true, true);
}

// For replies that only say that it worked; the money in them counts all the same.
inline void Ignore(const Json&) {}

// What stands in the reply under "data", or in an object of it under "data.list"; "" is all of it.
const Json& Find(const Json& reply, std::string_view place);
void LogMissing(std::string_view place);

template <class R>
List<Shared<R>> Rows(const Json& array) {
    List<Shared<R>> rows = List<Shared<R>>::Empty();
    for (const Json& item : array.Items())
        if (auto row = engine::FromJson<R>(item))
            rows.push_back(row);
    return rows;
}

// Hands on one record, or a list of them. Without them in the reply nobody is called.
template <class R>
Callback<Json> Read(const char* place, const Callback<Shared<R>>& callback) {
    return [=](const Json& reply) {
        if (auto record = engine::FromJson<R>(Find(reply, place)))
            callback(record);
        else
            LogMissing(place);
    };
}
template <class R>
Callback<Json> Read(const char* place, const Callback<List<Shared<R>>>& callback) {
    return [=](const Json& reply) {
        if (Find(reply, place).IsArray())
            callback(Rows<R>(Find(reply, place)));
        else
            LogMissing(place);
    };
}

} // namespace SharedCall
