// Manners: this server is kinder than others: it fills fields that nobody promised, answers before it tells, and lets people
// ask twice. `--manners strange` ends that: manners.yaml says which fields, and whoever asks AreStrange() does the rest.
// What is promised stays. One refusal or one lost answer is a matter of Trouble.h.
#pragma once

#include "engine/data/Json.h"
#include "proto/Message.h"

class Manners {
public:
    // "kind" or "strange"; throws for others, and for wrong names in the file.
    static void Choose(const std::string& name);
    static bool AreStrange();
    static int MostRows(int wanted); // that a page of a list has
    static bool AreTooMany(const std::string& rows); // some lists refuse to give so many
    // The same, as such a server says it.
    static Json Said(const std::string& path, const Json& answer);
    static engine::Shared<Protos::Message> Said(const Protos::Message& message);
};
