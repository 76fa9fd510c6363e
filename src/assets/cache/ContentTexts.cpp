// The part of ResourceManager that fetches texts.
#include "assets/cache/ResourceManager.h"
#include "config/account/MainAccountData.h"
#include "engine/web/WebRequest.h"

// The address is the key of both maps: jsonDic holds texts that have arrived, jsonWaiting those
// still under way. Host "H", path "cfg" and name "a.json" give "H/cfg/a.json". A text already in
// jsonDic goes to `action` before this returns. Otherwise the first caller sends the request, and
// later ones only join its listeners: three calls before the answer make one request and three
// callbacks.
void ResourceManager::LoadJsonCDN(const std::string& name, const Callback<std::string>& action,
                                  const std::string& path, const Callback<>& fail,
                                  const std::string& url) {
    std::string host = url;
    if (engine::Trim(url).empty() && MainAccountData::Instance())
        host = MainAccountData::Instance()->cdn_url;
    std::string address = host + "/" + path + "/" + name;
    if (const std::string* text = jsonDic.Get(address))
        return action(*text);
    auto [waiting, isFirst] = jsonWaiting.emplace(address);
    waiting->second.done.Add(action);
    waiting->second.failed.Add(fail);
    if (!isFirst)
        return;
    auto request = engine::WebRequest::Get(address);
    request->maxSize = engine::WebRequest::LongestText;
    request->Send({this, [=, this](const Shared<engine::WebRequest>& request) {
                       // Copied out and erased before the listeners run. One that asks again after
                       // a failure would otherwise join an entry whose request is over, and wait
                       // for nothing.
                       Waiting waited = jsonWaiting.at(address);
                       jsonWaiting.erase(address); // whoever asks again from here on is a new one
                       // Some servers answer with a page of their own when something is wrong.
                       auto json = request->Succeeded() ? Json::Parse(request->Body())
                                                        : engine::Failure(request->Error());
                       if (json) {
                           // Stored as received, not as parsed; parsing only decides whether it
                           // counts. A failure leaves no entry, so the next call asks the server
                           // again.
                           jsonDic[address] = request->Body();
                           waited.done(request->Body());
                       } else {
                           Log::Error(address + ": " + json.error());
                           waited.failed();
                       }
                   }});
}
