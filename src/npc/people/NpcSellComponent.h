// NpcSellComponent: somebody who sells: they introduce themselves to those who are new, then offer what the thing with
// a GeneralBuyComponent, which is the same one, has for sale.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"
#include "core/util/Latest.h"

class TalksData;
class TalkView;

namespace ObjComponentConfig {

class NpcSellSaveData final : public ComponentData {
    DESCRIBED(NpcSellSaveData)

    Text introduce_dialogue_ID;
    int introduce_dialogue_count = 0; // how often
    Text prepositive_dialogue_id;     // the offer
    int triggerBuyUiOption = 0;       // the answer to it that opens the shop
};

} // namespace ObjComponentConfig

class NpcSellComponent final : public ComponentUniBase<ObjComponentConfig::NpcSellSaveData> {
    DESCRIBED(NpcSellComponent)

    void Play() override;
    void Stop() override;

protected:
    void Destroyed() override { Stop(); }

private:
    using Talk = Shared<TalksData>;
    enum class Then { Ends, GoesOn };
    void DialogRequst(const std::string& id, const Callback<Talk>& callback);
    void OpenPreDialog();
    void OpenTalkViewUI(const Talk& talks, const Callback<std::string>& callback, Then then);
    void OnOffer(const std::string& end);
    void End();

    Map<std::string, Talk> talkdatas; // by their ids
    Ref<TalkView> talkView;
    int showdialogCount = 0;
    Latest played_{this};
};
