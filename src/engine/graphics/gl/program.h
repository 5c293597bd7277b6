// A linked shader program with the values it asks for.
#pragma once
#include <string>
#include <vector>

#include "engine/graphics/gl/cardobject.h"
#include "engine/graphics/shadervalues.h"

namespace engine {

class Program {
 public:
  struct Value {
    ValueName name;
    GLint location;
    GLenum type;
  };

  // Throws std::runtime_error with the compiler's words.
  Program(const std::string& name, const std::string& vertex, const std::string& fragment);
  ~Program();
  Program(const Program&) = delete;
  Program& operator=(const Program&) = delete;

  void Use() const { glUseProgram(name_); }
  GLint Locate(const char* uniform) const { return glGetUniformLocation(name_, uniform); }
  // Those that materials and globals set: all whose names don't start with "engine".
  const std::vector<Value>& Values() const { return values_; }
  // While it is in use.
  static void Set(const Value& value, const Vector4& to);

 private:
  GLuint name_ = 0;
  std::vector<Value> values_;
};

}  // namespace engine
