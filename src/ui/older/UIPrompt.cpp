/*
 * Sends text items round between the screen and a pool. onShow takes a parked item, or one from
 * PoolManager, and IERise lets it stand for a second, moves its panel up by 150 within another and
 * parks it.
 */
#include "ui/older/UIPrompt.h"

#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "ui/older/PoolManager.h"

DESCRIBE(UIPrompt, brask::MonoSingleton<UIPrompt>, FIELDS(mItemPrefabs))

Ref<Node> UIPrompt::TakeItem() {
    // Park files items under their own names, so only those named like the template are found
    // again.
    auto& parked = mItemPoolDic[mItemPrefabs->Name()];
    if (parked.empty())
        return PoolManager::GetGameObject(mItemPrefabs);
    Ref<Node> item = parked.front();
    parked.erase(parked.begin());
    return item;
}

void UIPrompt::onShow(const std::string& _message) {
    if (!ThisNode().IsActive()) // a hidden text would never go
        return;
    Ref<Node> item = TakeItem();
    item->SetParent(&ThisNode(), Keep::LocalPlace);
    item->SetActive(true);
    item->SetLocalScale(Vector3::One);
    item->Rectangle().SetAnchoredPosition({});
    Ref<Node> panel = item->Child(0);
    // The last rise left the panel of a reused item 150 higher.
    panel->Rectangle().SetAnchoredPosition({});
    panel->GetBelow<engine::Label>()->SetText(_message);
    item->SetLastSibling();
    StartRoutine(IERise(item));
}

Routine UIPrompt::IERise(Ref<Node> item) {
    co_await Seconds(1);
    Ref<Node> panel = item->Child(0);
    engine::MoveLocalTo(panel, panel->LocalPosition() + Vector3{0, 150, 0}, 1)
        .OnComplete({this, [this, item] { Park(item); }});
}

void UIPrompt::Disabled() {
    for (Node* item : ThisNode().Children())
        if (item != mItemPrefabs)
            Park(item);
}

void UIPrompt::Park(const Ref<Node>& item) {
    // Disabled may have parked an item before its rise completes; parked twice, it could be given
    // to two messages.
    if (!item->IsSwitchedOn()) // it has been put away already
        return;
    item->SetActive(false);
    mItemPoolDic[item->Name()].push_back(item);
}
