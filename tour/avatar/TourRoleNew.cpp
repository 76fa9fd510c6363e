// The tour over the short page for a new character.
#include "avatar/create/RoleCreateNewController.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

void TourRoleNew(Tour& tour) {
    SignInAsJuno(tour);
    // A reference, so the check at the end reads what the page has written by then, not the state
    // from before it opened.
    auto& chosen = *RoleCreateNewDataModel::Instance();
    RoleCreateNewController::GetInstance()->open_RoleCreateNewView(Create<RoleCreateData>());
    tour.Arrive("UIRoleCreateNew");
    tour.Wait(1.5);
    tour.Picture("page");
    tour.Tap("RandomBtn");
    tour.Tap("manBtn");
    tour.Tap("AgeSelect");
    tour.Picture("age");
    tour.Tap("Confirm");
    tour.Picture("a-boy");
    tour.Tap("NextBtn");
    // No step here types a name, so nick_name has to be filled without one.
    tour.Expect(chosen.gender == Gender::Man && !chosen.mould_id.empty() &&
                    !chosen.nick_name.empty(),
                "what was chosen isn't kept");
}
