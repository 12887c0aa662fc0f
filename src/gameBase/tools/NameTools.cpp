#include "gameBase/tools/NameTools.h"

#include "Zevrin.CoreModule/Utf16.h"
#include "gameConfigs/tables/NameLists.h"

namespace tyrsk::NameTools {
namespace {

using zevrin::Random;

template <class Record>
std::string Draw(Random& random, std::string Record::*field) {
    const auto& table = Record::configs();
    return table.IsConfigsEmpty() ? "" : table.At(random.Next(int(table.size())))->*field;
}

}  // namespace

std::string RandomSecondName(Random& random) {
    return Draw(random, &config::SurName::surName);
}

std::string RandomFirstName(Random& random, int sex) {
    const bool female = sex == kFemale || (sex != kMale && random.Next(100) < 50);
    return female ? Draw(random, &config::FemaleName::name) : Draw(random, &config::MaleName::name);
}

std::string RandomFullName(Random& random, int sex) {
    const std::string surname = RandomSecondName(random);
    return surname + RandomFirstName(random, sex);
}

std::string RandomGenealogy(Random& random, int len) {
    // Uses the first character of each row. Removes a drawn character from the pool, so that the loop always ends.
    std::u32string pool;
    for (const config::SecondName& row : config::SecondName::configs()) pool += zevrin::ToUtf32(row.name).substr(0, 1);

    std::u32string drawn;
    while (int(drawn.size()) < len && !pool.empty()) {
        drawn += pool[random.Next(int(pool.size()))];
        std::erase(pool, drawn.back());
    }
    return zevrin::ToUtf8(drawn);
}

}  // namespace tyrsk::NameTools
