// Accounts: people. Eighty live here from the start, see world.yaml; the others have signed in.
#pragma once

#include "localserver/Inbox.h"

class Account final : public Record {
    DESCRIBED(Account)

    Text key;                   // how this user signs in: "mobile 13800000000"
    Text token;                 // of the login; "" for those who live here
    Json user_base, user_mould; // as the login's reply has them; the second is how the avatar looks
    List<Text> follows, blocks; // ids
    List<Text> likers;          // of their page
    List<Shared<Notice>> notices; // the oldest first
    // By their kinds, and the ids of those with whom there is a chat.
    Map<std::string, Shared<InboxRow>> rows;
    Json kept = Json::Object(); // for features: account->kept.Set("sign_days", 3)

    std::string Id() const { return user_base["user_id"].AsText(); }
    // Walks and tests bring people who are known here, with friends and letters from before; others begin.
    bool HasPast() const { return key.starts_with("device guest "); }

    // Both change the money here and put it into the reply, from which the client takes it.
    void Give(Json& reply, long long coins, long long diamonds); // as much as a purse can hold
    // False, with a refusal in the reply, when there isn't enough or the price is below 0.
    bool Take(Json& reply, long long coins, long long diamonds);
};

class Accounts {
public:
    static Shared<Account> ByToken(const std::string& token); // none when it's wrong
    static Shared<Account> ById(const std::string& userId);   // none when there's no such user
    static Shared<Account> ByName(const std::string& nickname);
    static Shared<Account> SignIn(const std::string& key); // a new one at the first time

    // As lists and posts show somebody to `reader`, who may be nobody.
    static Json About(const Account& person, const Shared<Account>& reader);
};
