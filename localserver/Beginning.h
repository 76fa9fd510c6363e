// Beginning: the people, rooms and posts of world.yaml, as they are before anybody signs in.
#pragma once

#include "engine/data/Yaml.h"

class Account;
class World;

// Adds what the world lacks. What people changed since stays as it is.
void FillWorld(World& world);

// Everyone has a home, a friendly face or two, and clothes on.
void GiveHome(World& world, const Account& owner);
void RenameHome(const Account& owner, const std::string& oldNickname);
Json BroughtLook(
    const std::string& mould_id); // one that clients bring along; null: there's no such one
Json WornElements(const Json& mould_wear); // the "element_data" of a look
const engine::Yaml& WorldFile();           // world.yaml
