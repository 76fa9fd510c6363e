// AskedPerson: who somebody is, for a page that knows their id alone. After a refusal they are asked for again, less
// and less often, until somebody else is or the page is gone: no page stays without a name.
//
//   AskedPerson person_{this, {this, &UIWishList::OnPerson}};
//   person_.Ask(userId);
#pragma once

#include "core/timers/Retry.h"

class JsonUserInfoData;

class AskedPerson {
public:
    using Show = Callback<Shared<JsonUserInfoData>>;
    AskedPerson(Object* owner, const Show& show) : owner_(owner), show_(show), again_(owner, 3) {}

    void Ask(const std::string& userId);
    void End(); // nobody is to be shown any more

private:
    void AskNow();

    Object* owner_;
    Show show_;
    Retry again_;
    std::string userId_;
};
