// What the avatar editors offer: a tab, a chip or a cell below this node, by what it says.
#pragma once

class Tour;

Ref<Node> FindCell(const char* panel, const std::string& text);
void ChooseCell(Tour& tour, const char* panel, const std::string& text);
