// PeopleOpening: whose follows, fans or friends the page of people shows:
//
//   SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW, PeopleOpening{PeopleOpening::Fans, userId});
#pragma once

struct PeopleOpening {
    enum Kind { Friends, Follows, Fans, Found };
    Kind list; // not Found
    std::string userId;
};
