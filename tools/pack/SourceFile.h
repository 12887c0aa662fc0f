#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"

namespace pack {

/// A fault in the content. Its message reads "content/art/a.svg:12: what is wrong".
struct ContentError : zevrin::Error {
    ContentError(const std::string& path, int line, const std::string& message);
};

/// One line of a list file, cut at white space.
struct WordLine {
    int number = 0;
    std::vector<std::string> words;
};

/// One file of the content folder.
struct SourceFile {
    std::string path;  ///< from the content folder, as in "art/units/1001.xml"
    std::string text;
    /// The files that its step reads with it (PackStep).
    std::vector<const SourceFile*> companions;

    /// The path as messages show it.
    std::string DisplayPath() const;
    /// The file's name without extension.
    std::string Stem() const;
    /// Without the dot.
    std::string Extension() const;
    bool IsBelow(std::string_view folder) const;

    /// The number of the line that holds the byte at `offset`, from 1.
    int LineAt(size_t offset) const;
    /// Every line, without its line end.
    std::vector<std::string_view> Lines() const;
    /// The lines that are neither blank nor begin with "#".
    std::vector<WordLine> WordLines() const;

    [[noreturn]] void Fail(int line, const std::string& message) const;
    /// Fails unless the whole word is a number from `lowest` to `highest`.
    float Number(int line, std::string_view word, float lowest, float highest) const;
};

/// The files below a folder in the order of their paths, without hidden files and notes (".md").
std::vector<SourceFile> ReadSourceFiles(const std::string& folder);

}  // namespace pack
