// GiftPool: the things of one room that rest until they are needed again, by their keys. It ends with the room. Others
// reach it through GiftCr.
#pragma once

#include "assets/download/DownType.h"

#include <set>

class GiftPool final : public Behaviour {
    DESCRIBED(GiftPool)

    void GetPrefab(const std::string& key, const std::string& bundle,
                   const Callback<Ref<Node>>& callback, DownType type);
    Ref<Node> GetPrefab(const std::string& key, const Ref<Node>& model);
    void EnterToPool(const std::string& key, const Ref<Node>& thing);

protected:
    void Created() override;
    void Destroyed() override;

private:
    Ref<Node> models_;           // from bundles: what copies are made of, by their keys
    std::set<std::string> keys_; // of all that may rest
};
