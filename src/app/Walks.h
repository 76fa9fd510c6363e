// What only developers' clients have: tour/ is linked into the program "walker", not into the client that users get.
// There these functions are null.
#pragma once

#include <string>
#include <vector>

[[gnu::weak]] void RegisterTourClasses(); // for templates that show what there is
// Walks, the hand, and pictures of single pages and things; gives the program's result.
[[gnu::weak]] int RunWalks(const std::vector<std::string>& words);
