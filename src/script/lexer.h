#pragma once
#include <cstddef>
#include <string_view>

namespace corvantis {

enum class TokenType { TEXT, NUMBER, COMPARISON, ASSIGNMENT, ARITHMETIC, SEPARATOR, END };
// As messages call it: "(tx)".
const char* TokenTypeName(TokenType type);

struct Token {
  TokenType type = TokenType::END;
  std::string_view value;  // in the source, quotes included; empty at its end
};

// Cuts a script into tokens, one at a time, and leaves out the blanks between them.
class Lexer {
 public:
  explicit Lexer(std::string_view source) : source_(source) {}

  // Throws ScriptError at a character that begins no token.
  Token Next();

 private:
  std::string_view Take(size_t length);

  std::string_view source_;
  size_t position_ = 0;
  int line_ = 1;
  size_t lineStart_ = 0;
};

}  // namespace corvantis
