// Daily: how often somebody has done something today, by the server's clock. Tomorrow it is 0 again.
#pragma once

class Account;

namespace Daily {
int Count(const Account& user, const std::string& what);
void Note(Account& user, const std::string& what);
int SecondsLeft(); // until tomorrow
} // namespace Daily
