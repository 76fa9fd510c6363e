// Photo mode, as a user has it.
#include "engine/input/Touch.h"
#include "media/PersonViewConfig.h"
#include "media/photo/PhotoGraphItem.h"
#include "tests/SignedIn.h"

struct PhotoModeTest : SignedIn {};

TEST_F(PhotoModeTest, ABackdropThatCantBeHadIsntChosen) {
    AllowErrors("gone");
    auto gone = PersonViewConfig::Pictures::Empty();
    for (auto kind : {photobgtype::space, photobgtype::plane}) {
        auto place = Create<photobgdata>();
        place->id = place->url = Format("gone{0}", int(kind));
        place->type = ToText(int(kind));
        gone.push_back(place);
    }
    PersonViewConfig::photobgdic = {{"Places", gone}};
    SendMessage(GameCustomEvent::OPEN_PHOTOGRAPH_VIEW);
    for (const auto& place : gone) {
        auto items = Node::FindBehaviours<PhotoGraphItem>();
        auto item = *std::ranges::find(items, std::string(place->id), &PhotoGraphItem::id);
        Await([&] { return bool(engine::Touch::Tap(&item->ThisNode())); });
        Await([&] { return item->IsChosen(); });
        Await([&] { return !item->IsChosen(); });
    }
}
