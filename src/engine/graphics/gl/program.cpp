/*
 * Builds a program from two shader sources and lists the uniforms that others may set. The
 * constructor compiles, links and then asks the driver for the active uniforms; any failure throws
 * with the driver's log, after deleting what was made so far.
 */
#include "engine/graphics/gl/program.h"

#include <stdexcept>

namespace engine {
namespace {

GLuint Compile(const std::string& name, GLenum kind, const std::string& source) {
  const GLuint shader = glCreateShader(kind);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  GLint ok = GL_FALSE;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
  if (ok) return shader;
  char log[2000] = "";
  glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  glDeleteShader(shader);
  throw std::runtime_error("Shader \"" + name + "\": " + log);
}

}  // namespace

Program::Program(const std::string& name, const std::string& vertex, const std::string& fragment) {
  const GLuint first = Compile(name, GL_VERTEX_SHADER, vertex);
  GLuint second = 0;
  try {
    second = Compile(name, GL_FRAGMENT_SHADER, fragment);
  } catch (...) {
    glDeleteShader(first);
    throw;
  }
  name_ = glCreateProgram();
  glAttachShader(name_, first);
  glAttachShader(name_, second);
  glLinkProgram(name_);
  // An attached shader is only marked here and lives on until the program is deleted.
  glDeleteShader(first);
  glDeleteShader(second);
  GLint ok = GL_FALSE;
  glGetProgramiv(name_, GL_LINK_STATUS, &ok);
  if (!ok) {
    char log[2000] = "";
    glGetProgramInfoLog(name_, sizeof log, nullptr, log);
    // The destructor doesn't run when the constructor throws, so the program must be deleted here.
    glDeleteProgram(name_);
    throw std::runtime_error("Shader \"" + name + "\": " + log);
  }

  GLint count = 0;
  // Uniforms that the linked shaders don't use may be missing from this count, and so from
  // values_.
  glGetProgramiv(name_, GL_ACTIVE_UNIFORMS, &count);
  for (GLint i = 0; i < count; ++i) {
    char uniform[200];
    GLint size = 0;
    GLenum type = 0;
    glGetActiveUniform(name_, static_cast<GLuint>(i), sizeof uniform, nullptr, &size, &type, uniform);
    if (std::string_view(uniform).starts_with("engine")) continue;
    values_.push_back({uniform, Locate(uniform), type});
  }
}

Program::~Program() { glDeleteProgram(name_); }

// Takes as many components as the type has and ignores the rest. Other types, such as samplers and
// matrices, are left untouched.
void Program::Set(const Value& value, const Vector4& to) {
  switch (value.type) {
    case GL_FLOAT:
      glUniform1f(value.location, to.x);
      break;
    case GL_FLOAT_VEC2:
      glUniform2f(value.location, to.x, to.y);
      break;
    case GL_FLOAT_VEC3:
      glUniform3f(value.location, to.x, to.y, to.z);
      break;
    case GL_FLOAT_VEC4:
      glUniform4f(value.location, to.x, to.y, to.z, to.w);
      break;
    default:
      break;
  }
}

}  // namespace engine
