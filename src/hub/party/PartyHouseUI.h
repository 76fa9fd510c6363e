// PartyHouseUI: who waits for a microphone in a party, in their order; see UIPartyHouseCtr.
#pragma once

#include "core/events/Watcher.h"

namespace engine {
class ListRow;
class ListView;
} // namespace engine

class PartyHouseUI final : public Behaviour {
    DESCRIBED(PartyHouseUI)

    // On Watcher: others wait, or there is news of one of them.
    static constexpr Event<> RefeshAllPlayer{"partyHouse_refeshPlayer"};
    static constexpr Event<> RefeshOnePlayer{"partyHouse_refeshOnePlayer"};

    void Close();

protected:
    void Created() override;

private:
    void RefreshLoopList();
    Ref<engine::ListRow> OmGetItemByIndex(const Ref<engine::ListView>& list, int index);

    Ref<engine::ListView> mloopListView;
    Ref<Node> Nobody;
};
