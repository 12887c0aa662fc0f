#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Zevrin.CoreModule/Random.h"

/// Names drawn from the name tables. An empty table gives an empty name.
namespace tyrsk::NameTools {

inline constexpr int kMale = 1;
inline constexpr int kFemale = 2;

/// A surname.
std::string RandomSecondName(zevrin::Random& random);
/// A given name: a man's for sex 1, a woman's for sex 2, either for any other.
std::string RandomFirstName(zevrin::Random& random, int sex);
std::string RandomFullName(zevrin::Random& random, int sex);

/// `len` different characters to name a family's generations; fewer when the table has no more.
std::string RandomGenealogy(zevrin::Random& random, int len);

template <class T>
void RandomReorderList(zevrin::Random& random, std::vector<T>& list) {
    for (int n = int(list.size()); n > 1; --n) {
        const int j = random.Next(n);
        if (j != n - 1) std::swap(list[n - 1], list[j]);
    }
}

}  // namespace tyrsk::NameTools
