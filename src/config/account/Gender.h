// Gender: as accounts, looks, goods and messages number it. They hold it as a number or its text, since
// servers and peers may send any.
#pragma once

namespace Gender {
enum : int { Both = 0, Man = 1, Woman = 2 }; // 0 also stands for people who haven't told it

// There are two bodies, and who names neither has a woman's, to themselves as to everybody else.
constexpr int BodyFor(int gender) { return gender == Man ? Man : Woman; }
} // namespace Gender
