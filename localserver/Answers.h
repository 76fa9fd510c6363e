// Answers: how the API answers. Most answers are files, replies/<path>.json; those that must think or
// remember are functions in answers/, in the list at the end of each file there.
#pragma once

#include "localserver/Question.h"

class Answers {
public:
    using List = std::map<std::string, Json (*)(const Question& question)>; // by path

    static Json To(const Question& question);

    // The file for a path. In it "$web" and "$rooms" stand for this server's addresses, and a text like
    // "$Mia" for what lists tell of that person.
    static Result<Json> Read(const std::string& path, const Shared<Account>& reader = {});
    static inline std::string web;   // "http://127.0.0.1:41234"
    static inline std::string rooms; // "127.0.0.1:41235"
    static std::string Folder();     // "localserver" of the checkout
};

// As lists of rooms show one to `reader`, with those who are in it.
class Room;
Json AboutRoom(const Room& room, const Shared<Account>& reader);
void RememberVisit(const std::string& userId, const std::string& roomId); // for the list of them
// One more of a thing, told as in replies/bag/bagList.json.
void PutIntoBag(Account& user, const Json& thing);

// -- Scenes for sale: see SceneGoods.cpp
std::string GoodsOfScene(const std::string& sceneId);     // "" when it isn't
Json BuyScene(Account& user, const std::string& goodsId); // the reply; null when that is no scene
// The scene that one of the owner's was made from; "" for others.
std::string CopiedFrom(const Account& owner, const std::string& sceneId);

// Each area's list, named like its file in answers/. A new file stands in Answers.cpp too.
extern const Answers::List accountAnswers, bagAnswers, boardAnswers, boxAnswers, feedAnswers,
    fishingAnswers, friendAnswers, giftAnswers, lookAnswers, messageAnswers, moderationAnswers,
    musicBoxAnswers, onlineRewardAnswers, ownRoomAnswers, partyAnswers, roomAnswers,
    sceneGoodsAnswers, scoreAnswers, screenAnswers, shopAnswers, songAnswers, uploadAnswers,
    voiceAnswers;
