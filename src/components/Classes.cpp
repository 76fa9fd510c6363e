/*
 * Runs the listed registration functions one after the other, in the order of the list; each
 * registers the classes of its own folder.
 */
#include "components/Classes.h"

void RegisterComponentsClasses() {
    using namespace ComponentClasses;
    for (auto area :
         {&Album,     &Animation, &Boards,  &Cameras,  &Courses,  &Effects, &Fireworks, &Fishing,
          &Framework, &Furniture, &Held,    &Lighting, &Lines,    &Motion,  &Music,     &Plots,
          &Rides,     &Rules,     &Screens, &Seats,    &Shopping, &Sport})
        area();
}
