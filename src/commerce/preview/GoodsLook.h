// GoodsLook: what goods do to somebody's look, for trying them on and for wearing what was bought.
//
//   GoodsLook::Wear({hat}); // from now on, for all to see
#pragma once

#include "avatar/body/Slots.h"
#include "core/events/Watcher.h"

class GoodBase;
namespace VantaClient {
class SaveData;
}

namespace GoodsLook {
bool IsWorn(const GoodBase& goods); // a garment
bool IsFace(const GoodBase& goods);
VantaClient::ClothType SlotOf(const GoodBase& garment);

// In place of what it leaves no room for. Nothing happens for other goods.
void PutOn(VantaClient::SaveData& look, const GoodBase& garment);
// The user's own, as it is saved.
Shared<VantaClient::SaveData> Own();
int OwnGender();

void Wear(const List<Shared<GoodBase>>& goods, const Callback<>& saved = {});
inline constexpr Event<> Worn{"GoodsLook.Worn"}; // and saved
} // namespace GoodsLook
