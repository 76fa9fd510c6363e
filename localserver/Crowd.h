// Crowd: thousands of people who follow one person of the world, so that long lists can be tried. Each is made when
// somebody looks, and none is kept. world.yaml says whom they follow, and how many there are.
#pragma once

class Account;

class Crowd {
public:
    static int FansOf(const Account& person); // 0 for most
    static std::string FanNumber(int index);  // an id
    static Shared<Account> ById(const std::string& id);
};
