#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "gameConfigs/Table.h"
#include "pack/SourceFile.h"

namespace pack {

/// The records of all tables, read from their source files as the client reads them.
class TableRecords {
public:
    struct Record {
        const void* values;  ///< an object of the table's record type
        const SourceFile* file;
        size_t index;           ///< in the file
        std::string tableFile;  ///< such as "ItemTmpl.json"

        /// Returns the line on which the record begins.
        int Line() const;
    };
    struct Records {
        std::vector<Record> all;
        std::map<std::string, size_t, std::less<>> byKey;  // indexes in `all`; empty for a table without a key
    };

    /// Reads one part of the table file `name`. Fails if the client would refuse a value, ignore a field, or drop an
    /// earlier record of this table file because of its key. Ignores files that no table loads.
    void Add(std::string_view name, const SourceFile& file);

    const Records& Of(const config::Table& table) { return tables[&table]; }

private:
    std::map<const config::Table*, Records> tables;
    std::vector<std::shared_ptr<const void>> owners;
};

}  // namespace pack
