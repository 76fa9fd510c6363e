#include "commerce/gifts/GiftSystem.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/pool/ObjectPoolManager.h"
#include "commerce/gifts/GifPrefab.h"
#include "commerce/gifts/GiftMessage.h"
#include "commerce/gifts/UIGifPrefab.h"
#include "config/account/MainAccountData.h"
#include "config/tables/rows/ThingRows.h"
#include "engine/draw/Particles.h"

DESCRIBE(GiftSystem, Behaviour)

using brask::objectpool::ObjectPoolManager;

static std::string PoolOf(const std::string& key) { return "gifts/" + key; }

void GiftSystem::Created() {
    models_ = Create<Node>("Pool", &ThisNode());
    models_->SetActive(false);
}
void GiftSystem::Destroyed() {
    if (onScreen_)
        Destroy(&onScreen_->ThisNode());
    if (auto pools = ObjectPoolManager::Instance())
        for (const std::string& key : keys_)
            pools->DestroyInst(PoolOf(key));
}

// -- What is needed again and again ------------------------------------------------------------------------------

void GiftSystem::Take(const std::string& key, const std::string& bundle, DownType type,
                      const Callback<Ref<Node>>& callback) {
    if (auto model = models_->Find(key))
        return callback(Take(key, model));
    auto came = [=, this](bool isThere) {
        auto model = models_->Find(key); // asked for twice, it may be there already
        if (isThere && !model) {
            model = ResourceManager::GetInstance()->LoadPrefab(bundle, models_, "", true);
            if (model)
                model->SetName(key);
        }
        if (model && callback.IsAlive()) // nobody would put it back otherwise
            callback(Take(key, model));
    };
    DownLoadController::GetInstance()->Download(bundle, {this, came}, type, true);
}

Ref<Node> GiftSystem::Take(const std::string& key, const Ref<Node>& model) {
    keys_.insert(key);
    auto thing = ObjectPoolManager::Instance()->GetInst(PoolOf(key), model);
    if (!thing)
        return {};
    thing->SetParent(&ThisNode()); // so that it ends with the room
    thing->SetLocalPosition(model->LocalPosition());
    thing->SetLocalRotation(model->LocalRotation());
    thing->SetLocalScale(model->LocalScale());
    return thing;
}

void GiftSystem::PutBack(const std::string& key, const Ref<Node>& thing) {
    if (!thing)
        return;
    for (const auto& particles : thing->GetAllBelow<engine::Particles>(Inactive::Include)) {
        particles->Stop(); // they would go on at the next place
        particles->Clear();
    }
    ObjectPoolManager::Instance()->Release(PoolOf(key), thing);
}

// -- Gifts -------------------------------------------------------------------------------------------------------

void GiftSystem::Show(const GiftMessage& message) {
    auto gift = message.Row();
    if (!gift)
        return;
    if (!message.FillsScreen())
        return ShowInRoom(message, gift);
    constexpr std::size_t Most = 5; // somebody may send any number
    const std::string own = OwnId();
    if ((own != message.from.id && own != message.to.id) || waiting_.size() == Most)
        return;
    waiting_.push_back(gift);
    if (!onScreen_)
        ShowNextOnScreen();
}

void GiftSystem::ShowInRoom(const GiftMessage& message, const Shared<CFG_Vantor_Gifts>& gift) {
    auto came = [=, this](const Ref<Node>& thing) {
        constexpr std::size_t Most = 20; // some gifts have no end of their own
        auto effect = thing->GetOrAdd<GifPrefab>();
        std::erase_if(shown_,
                      [&](const auto& one) { return !one || !one->IsRunning() || one == effect; });
        if (shown_.size() == Most)
            shown_.front()->End();
        shown_.push_back(effect);
        effect->SetData(gift, message);
    };
    Take(gift->gifts_fx, gift->gifts_fx, DownType::Fx, {this, came});
}

void GiftSystem::ShowNextOnScreen() {
    onScreen_ = nullptr;
    if (waiting_.empty())
        return;
    auto gift = waiting_.front();
    waiting_.pop_front();
    onScreen_ = UIGifPrefab::Show(gift, {this, &GiftSystem::ShowNextOnScreen});
}
