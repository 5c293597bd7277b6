// What asks for the player's attention on the tabs. Each shows or hides its element "badge".
#pragma once
#include "ui/toolkit/lazyview.h"

namespace corvantis {

// Unread mails.
class MessageCounter final : public LazyView {
 public:
  static constexpr const char* typeName = "MessageCounter";
  static void Describe(engine::Members<MessageCounter>& members);

 private:
  void Created() override;
  void Refresh() override;
};

// Objectives that the player hasn't seen.
class ObjectivesNotification final : public LazyView {
 public:
  static constexpr const char* typeName = "ObjectivesNotification";
  static void Describe(engine::Members<ObjectivesNotification>& members);

 private:
  void Created() override;
  void Refresh() override;
};

// Heat, frost, wind or rain beyond the limits of the configuration.
class WeatherNotification final : public LazyView {
 public:
  static constexpr const char* typeName = "WeatherNotification";
  static void Describe(engine::Members<WeatherNotification>& members);

 private:
  void Created() override;
  void Refresh() override;
};

}  // namespace corvantis
