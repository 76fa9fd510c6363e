// UIPrompt: short texts that rise and disappear. Several may be on their way at once.
//
//   UIPrompt::Instance()->onShow("不能超过50字");
#pragma once

#include "core/Singleton.h"

class UIPrompt final : public brask::MonoSingleton<UIPrompt> {
    DESCRIBED(UIPrompt)

    void onShow(const std::string& _message); // untranslated

    void InitOnStart() override { mItemPrefabs->SetActive(false); }
    void Disabled() override;

private:
    Ref<Node> TakeItem();
    Routine IERise(Ref<Node> item);
    void Park(const Ref<Node>& item);

    Ref<Node> mItemPrefabs;
    Map<std::string, std::vector<Ref<Node>>> mItemPoolDic; // those that wait, by their names
};
