// ShowParts: shows or hides what a thing looks like, and what of it one bumps into. Its own node stays on: its
// components go on, and it still feels who comes.
#pragma once

void ShowParts(Node& thing, bool show,
               const std::function<bool(const Node&)>& isMeant = {}); // none: all that is below it
