#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Zevrin.CoreModule/Random.h"

/// Random names from the name tables. Returns an empty name when a table is empty.
namespace tyrsk::NameTools {

inline constexpr int kMale = 1;
inline constexpr int kFemale = 2;

/// Returns a surname.
std::string RandomSecondName(zevrin::Random& random);
/// Returns a given name: for a man if `sex` is 1, for a woman if it is 2, and for either otherwise.
std::string RandomFirstName(zevrin::Random& random, int sex);
std::string RandomFullName(zevrin::Random& random, int sex);

/// Returns `len` different characters that name the generations of a family. Returns fewer if the table has not enough.
std::string RandomGenealogy(zevrin::Random& random, int len);

template <class T>
void RandomReorderList(zevrin::Random& random, std::vector<T>& list) {
    for (int n = int(list.size()); n > 1; --n) {
        const int j = random.Next(n);
        if (j != n - 1) std::swap(list[n - 1], list[j]);
    }
}

}  // namespace tyrsk::NameTools
