// AskedPerson: who somebody is, for a page that knows their id alone. After a refusal they are asked for again, less
// and less often, until somebody else is or the page is gone: no page stays without a name.
//
//   AskedPerson person_{this, {this, &UIWishList::OnPerson}};
//   person_.Ask(userId);
#pragma once

#include "net/http/UntilThere.h"

class JsonUserInfoData;

class AskedPerson {
public:
    using Show = Callback<Shared<JsonUserInfoData>>;
    AskedPerson(Object* owner, const Show& show) : show_(show), person_(owner) {}

    void Ask(const std::string& userId);
    void End() { person_.End(); } // nobody is to be shown any more

private:
    Show show_;
    UntilThere person_;
};
