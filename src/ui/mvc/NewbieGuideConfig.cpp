/*
 * Offers a page to the newbie guide by message, with the page's template name as the place.
 */
#include "ui/mvc/NewbieGuideConfig.h"

#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(NewbieGuideConfig, Record, FIELDS(mGuideType, mType, mguide_trigge_pos, mView))

std::string NewbieGuideConfig::PlaceOf(const Node& page) {
    // "Message(Clone)" gives "Message"; without a bracket find gives npos, and the whole name
    // stays.
    return page.Name().substr(0, page.Name().find('('));
}

void NewbieGuideConfig::Offer(const Ref<Node>& page) {
    auto config = Create<NewbieGuideConfig>();
    config->mguide_trigge_pos = PlaceOf(*page);
    config->mView = page;
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, config);
}
