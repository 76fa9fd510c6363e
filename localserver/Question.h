// Question: what a client asks the API, and the ways to answer.
#pragma once

#include <functional>
#include <map>
#include <vector>

class Account;

struct Question {
    struct File {
        std::string name, type, bytes;
    };
    std::string path; // "user/login"
    std::map<std::string, std::string> form;
    std::map<std::string, File> files;
    Shared<Account> account; // who asks; none before the login

    // A field of the form; "" when it isn't there.
    std::string operator[](const std::string& name) const {
        auto found = form.find(name);
        return found == form.end() ? "" : found->second;
    }
};

// An answer with a "code" other than "0".
inline Json Refuse(const std::string& code, const std::string& message) {
    return Json::Object({{"code", code}, {"message", message}});
}

// The page of `rows` that the question wants, by its "page", from 1, and "pageSize". The rows stand
// under "list" or another name, beside "page", "pageSize", "pageMax" and "total".
Json Page(const Question& question, const Json& rows, const char* name = "list");
// The same of many rows, of which only those are made that it wants.
Json Page(const Question& question, int count, const std::function<Json(int)>& row,
          const char* name = "list");

// By what `key` gives of each, the greatest first; equal ones stay in their order.
template <class T, class F>
std::vector<T> GreatestFirst(const std::vector<T>& rows, F key) {
    std::multimap<decltype(key(rows[0])), T, std::greater<>> sorted;
    for (const T& row : rows)
        sorted.emplace(key(row), row);
    std::vector<T> result;
    for (auto& [value, row] : sorted)
        result.push_back(std::move(row));
    return result;
}
