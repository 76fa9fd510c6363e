// Shot: a picture of one template with its sample values, for whoever writes it; with the name of a scene,
// in front of that:
//
//   ./play --shot Common/UIMore more.png [1080x2400] [Room]
#pragma once

#include <string>

struct Shot {
    int width = 1080, height = 2400;
    std::string scene; // none: the page's colour

    // The picture is cut to the size of a component; a view fills the screen.
    Result<void> Take(const std::string& templatePath, const std::string& file) const;
};
