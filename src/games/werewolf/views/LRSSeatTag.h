// LRSSeatTag: how texts name who sits at the fire: "[3] Zola". Everybody who watches the game knows seats and names.
#pragma once

std::string LRSSeatTag(const std::string& userid);
std::string LRSSeatTag(const List<std::string>& userids); // all of them
