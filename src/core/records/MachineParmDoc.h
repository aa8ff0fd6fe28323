// A document of tagged text whose top-level elements each hold a numbered list. It is kept in one layout: the
// elements in order of their names, every item on a line of its own.
#pragma once

#include <string>
#include <string_view>

class MachineParmDoc {
  public:
    void loadXdoc(std::string_view text);
    const std::string& getXdoc() const;

    /// The names of the elements in the parent's value, or of the whole document when there is none.
    std::string getChildren(std::string_view parent = {}) const;

    /// The name of the next element from `position` on, which moves behind it; empty when there is none.
    static std::string getNextTag(std::string_view text, std::size_t& position);

    /// The names of the top-level elements in order.
    std::string sortChildren() const;

    /// Puts the document into its layout. Only the numbered items up to the first empty one stay.
    void reFormatDoc();

    /// Stores an element in place of the one of that name.
    void appendScript(std::string_view value, std::string_view name);

  private:
    std::string document;
};
