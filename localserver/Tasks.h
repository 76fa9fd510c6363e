// Tasks: how far people are with what there is to do, see tasks.yaml. Clients report most of it; here is told what they
// don't: Tasks::Note(person, "liked"). Whoever is online hears of it at once.
#pragma once

class Account;

namespace Tasks {
void Note(Account& user, const std::string& deed);
int StarsOf(const Account& user); // that home tasks have brought
} // namespace Tasks
