// Answers: how the API answers. Most answers are files, replies/<path>.json; those that must think or
// remember are functions in answers/, named in Answers.cpp.
#pragma once

#include "localserver/Question.h"

class Answers {
public:
    static Json To(const Question& question);

    // The file for a path, where "$web" and "$rooms" stand for this server's addresses.
    static Result<Json> Read(const std::string& path);
    static inline std::string web;   // "http://127.0.0.1:41234"
    static inline std::string rooms; // "127.0.0.1:41235"
};

// -- The functions, by the file that has them --------------------------------------------------------
// Account.cpp
Json Login(const Question& question);
Json SetUserInfo(const Question& question);
// Gifts.cpp
Json SendGift(const Question& question);
// Uploads.cpp
Json Upload(const Question& question);
