// Juno cooks, and Milo sees what she has made for as long as she shows it.
#include "components/framework/SceneElement.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/input/Touch.h"
#include "games/cooking/CookinMgr.h"
#include "games/cooking/CookingView2.h"
#include "player/others/Ai.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"

// In somebody's hand, and there is something to see.
static bool IsShown() {
    // The prefab alone is not enough: without a mesh below it there would be nothing in the
    // picture.
    auto meal = Node::FindBehaviour<Cooking::CookingPrefab>();
    return meal && meal->ThisNode().GetBelow<engine::MeshRenderer>();
}

static void Cook(Tour& tour, Two& two) {
    auto cooker = FindThing(tour, ComponentClass::CookingSave);
    // Measured from the cooker and turned towards it, so it still fits if the cooker is moved.
    StandAt(cooker->ThisNode().PointToWorld({0.2f, 0, 0.85f}), cooker->ThisNode().Angles().y + 180);
    two.Live(1);
    // Milo meets her under the same name from his place, so she does not start before he is
    // watching.
    two.Meet("beside the cooker");
    TapIcon(tour, cooker);
    // Looked up again at each call, since the recipes come later than the tap. Null means there is
    // no price yet.
    auto price = []() -> Ref<Node> {
        auto recipe = Node::FindBehaviour<Cooking::CookingItem2>();
        return recipe ? recipe->ThisNode().Find("Buy") : nullptr;
    };
    if (two.Expect("a price", [&] { return price() && engine::Touch::CanReach(price()); }))
        engine::Touch::Tap(price());
}

void TourMeal(Tour& tour) {
    Two two(tour, "show-flat");
    if (two.isFirst) {
        Cook(tour, two);
    } else {
        StandAt({0.9f, 0, -4.2f}, 290); // she is on the left
        two.Live(1);
        two.Meet("beside the cooker");
        two.Live(4);
        tour.Snap("she-stirs");
    }
    two.Expect("the meal is there", &IsShown);
    two.Live(1.6);
    tour.Snap("look-at-that");
    // Part of the check on both sides: the meal has to vanish for the one who watches as well.
    two.Expect("it is gone again", [] { return !Node::FindBehaviour<Cooking::CookingPrefab>(); });
    two.Meet("the end");
}
