// The tour through a new user's first minutes: a look, a name, some interests, and into the hub.
#include "account/LoginInData.h"
#include "avatar/create/RoleCreateData.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "config/account/MainAccountData.h"
#include "tour/Tour.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

void TourCharacter(Tour& tour) {
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::Device;
    data->token = "somebody new";
    auto& chosen = *RoleCreateDataModel::Instance();
    // Has to be empty before StartLogin, since the wait below takes a filled mould_id as the sign
    // that a look has been chosen.
    chosen.mould_id.clear(); // of whoever signed in before
    SendMessage(GameCustomEvent::StartLogin, data);
    tour.Until([&] { return !chosen.mould_id.empty(); }, "no look is chosen");
    tour.Wait(1.5);
    tour.Picture("looks");

    std::string first = chosen.mould_id;
    // The second pull runs only if the first changed nothing: at the end of the row -260 leads
    // nowhere, and 260 then goes to the neighbour. Without the test it could undo a first pull
    // that worked.
    for (float pull : {-260.f, 260.f}) // the last one may have been chosen by chance
        if (chosen.mould_id == first) {
            tour.Drag("systemMouldList", {pull, 0});
            tour.Wait(1);
        }
    tour.Expect(chosen.mould_id != first, "a drag doesn't choose another look");
    tour.Wait(1.5);
    tour.Picture("another-look");

    tour.Tap("NextBtn");
    tour.Arrive("SetName");
    tour.Picture("name");
    tour.Tap("RandomName");

    tour.Tap("NextBtn");
    tour.Arrive("Tags");
    tour.Tap("2");
    tour.Tap("3");
    tour.Picture("interests");
    tour.Expect(chosen.interest == "2,3", "the interests aren't those that were tapped");
    // Going back and forward again must keep the choice, which is read from the shared model and
    // not from the page.
    tour.Tap("backBtn");
    tour.Arrive("SetName");
    tour.Tap("NextBtn");
    tour.Arrive("Tags");
    tour.Expect(chosen.interest == "2,3", "the interests are asked for anew");
    tour.Wait(0.5);

    tour.Tap("NextBtn");
    tour.Vanish("UIRoleCreate");
    // The model holds the random name; the account has to have taken it over.
    tour.Expect(MainAccountData::Instance()->userBase->nickname == chosen.nick_name,
                "the account has another name");
    tour.Wait(2);
    tour.Picture("hub");

    auto request = Create<RoleCreateData>(); // one more look
    // Not the first look, so the view can be left by backBtn with nothing chosen.
    request->isFirst = false;
    SendMessage(GameCustomEvent::Open_RoleCreateView, request);
    tour.Arrive("backBtn");
    tour.Picture("one-more");
    tour.Tap("backBtn");
    tour.Picture("hub-again");
}
