/*
 * Follows mails from the moment something in the game gives cause for one, through the waiting
 * queue, to the mail in the player's list. Checks after and before duties, unlocks and answers put
 * mails into the level's mail box; a delivery then chooses among them by priority, chance,
 * repetition and campaign and turns the chosen ones into instances. An instance keeps the values
 * of its placeholders while its text is looked up when read, so tests change names, texts or
 * language in between. Other tests set limits to what a save can be made to hold and check how the
 * files with the mail types are read.
 */
#include "mails/mails.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"

#include <gmock/gmock.h>

#include <regex>

#include "catalogue/maillistdata.h"
#include "config/careerconfig.h"
#include "config/storyconfig.h"
#include "core/serialization/serializer.h"
#include "level/leveldatahelper.h"
#include "level/levelevents.h"
#include "level/mails.h"
#include "level/progressdata.h"
#include "level/saves/levelfile.h"
#include "mails/incidentmails.h"
#include "mails/maildata.h"
#include "mails/mailgenerator.h"
#include "mails/mailinstance.h"
#include "mails/mailrules.h"
#include "mails/mailtemplate.h"
#include "staff/dispatcher.h"
#include "staff/gearinstance.h"
#include "staff/occupations.h"
#include "staff/squad.h"
#include "staff/vehicleinstance.h"
#include "support/logrecord.h"
#include "support/runninglevel.h"
#include "support/testfolders.h"

namespace corvantis {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;
using Ids = std::vector<std::string>;
using MailGenerator::GenerateMailInstance;

// Gives each test an empty level to fill with people, squads and past duties, and short ways to
// queue and deliver. It is a Subscriber so that a test can register itself with the level's
// events.
class MailsTest : public testing::Test, public engine::Subscriber {
 protected:
  // A delivery can add mails that nobody queued. Without these settings the tip would turn up
  // among the expected ids, and the fake bomb would compete with the mails under test.
  MailsTest() { Type("mail_tipMobile").chance = 0, Type("mail_fakebomb").priority = 1; }

  static MailType& Type(std::string_view id) { return *GameContent::instance().GetMailOfType(id); }

  // The new member is in no squad and so sits in the reserve until SquadOf is called.
  std::shared_ptr<TeamMember> Hire(MemberType type, Sex sex = Sex::MALE) {
    const auto member = level.members.emplace_back(NewTeamMember(type));
    member->appearance->appearance.sex = sex;
    return member;
  }
  std::shared_ptr<Squad> SquadOf(const std::shared_ptr<TeamMember>& member) {
    const auto squad = level.squads.emplace_back(std::make_shared<Squad>("1", false));
    squad->vehicle = std::make_shared<VehicleInstance>("ve_polvan");
    member->AssignSquad(squad);
    return squad;
  }
  void Played(std::initializer_list<int> perCents) {
    for (const int perCent : perCents) {
      Statistics& duty = *level.dutiesStatistics.emplace_back(std::make_shared<Statistics>());
      // Out of 100, the collected points are the efficiency in per cent.
      duty.maxReputationToGet = 100, duty.collectedPositivelyReputation = perCent;
    }
  }

  // A mail without texts.
  MailType& Queue(const std::string& id, int priority) {
    const auto type = std::make_shared<MailType>(MailType{.id = id, .priority = 1.f * priority, .chance = 100});
    LevelDataHelper::AddMail(MailToSend{type, std::make_shared<MailData>()});
    // The reference lets a test change the type after queueing it. The type lives on through the
    // queued mail, so it must not be used once the queue has been emptied.
    return *type;
  }
  Ids TakeQueue() {
    Ids ids;
    for (const MailToSend& mail : box.MailsToSend()) ids.push_back(mail.mail->id);
    // A fresh box replaces the old one, which drops everything that it held and not just the mails
    // listed.
    box = {};
    return ids;
  }
  // The check runs first and the queue is read after it, so the ids come in the order in which the
  // check added them.
  Ids AfterDuty() { return AfterDutyMails::CheckMails(level), TakeQueue(); }
  Ids Deliver() {
    const auto mails = box.Deliver(level, 1, 1);
    // The mails must reach the level's list, because a later delivery looks there for what the
    // player has already had.
    LevelDataHelper::SendMails(mails);
    Ids ids;
    // The version follows the id directly, as in "mail_tipMobile_multiselect".
    for (const auto& mail : mails) ids.push_back(mail->id + mail->version);
    return ids;
  }
  void UseTexts(const std::string& json) {
    // The key may already have a text; the dictionary added last wins.
    engine::WriteFile(folder / "texts.txt", json);
    LXManager::addDictionary(folder / "texts.txt");
  }

  // Has to stay ahead of the next two members: they are references into it, and members are
  // initialised in the order of their declaration.
  RunningLevel game;
  LevelData& level = game.Level();
  MailBox& box = level.mailBox;
  const TemporaryFolder folder;
};

std::set<std::string> MailsNamedIn(std::string_view folder) {
  static const std::regex mailId(R"(\bmail_\w+)");
  std::set<std::string> ids;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(engine::GameFolders().data / folder)) {
    // Reads the stories as plain text, so a mail counts as named wherever its id stands. Files
    // that aren't XML yield an empty string, and the set keeps each id once.
    const std::string story = entry.path().extension() == ".xml" ? engine::ReadFile(entry.path()) : "";
    ids.insert(std::sregex_token_iterator(story.begin(), story.end(), mailId), {});
  }
  return ids;
}

TEST_F(MailsTest, EveryMailIsSentBySomebodyAndReadsWholeInEveryLanguage) {
  const auto officer = Hire(MemberType::POLICEMAN);
  // Many mails need particular people to write them or be written about. If one is missing, the
  // builder returns nothing and the assertion below gives its place in the list.
  Hire(MemberType::POLICEMAN), Hire(MemberType::ROBOT);
  level.campaignData.wife = level.campaignData.daughter = level.boss;
  const auto car = std::make_shared<VehicleInstance>("ve_polcar");
  const auto kit = GameContent::instance().GetGearTypeById("ge_swat");
  const Mails::Incidents::Source scene{"Fire", {SquadOf(officer)}, level.player, officer};
  using namespace Mails;
  std::vector<OptionalMail> mails = {WelcomeMail(level),
                                     WifeSchoolVisitMail(level),
                                     Goodjob(level),
                                     Badjob(level),
                                     Beer(level),
                                     BeerRE(level),
                                     Outnumbered(level),
                                     EmptyUnits(level),
                                     NeedGear(*officer),
                                     InjuredMan(*officer),
                                     HospitalBored(*officer),
                                     Bored(*officer),
                                     Hired(*officer, level),
                                     PromotedTeamMember(*officer),
                                     KiaFamily(*officer),
                                     Tip(),
                                     WeatherRain(),
                                     WeatherHeat(),
                                     GearUnlocked({kit}),
                                     GearUnlocked({kit, kit}),
                                     VehicleUnlocked({car}),
                                     VehicleUnlocked({car, car}),
                                     CitizenMad(level.player),
                                     CitizenBrutal(),
                                     Joke(level),
                                     FakeBomb(),
                                     Skynet(level),
                                     FireItCrowd(),
                                     MailNewMailAccount(),
                                     PlaceHolder(),
                                     Incidents::DeathIncident(scene)};
  for (const std::string& id : MailsNamedIn("Incidents")) mails.push_back(Incidents::MailById(id, scene));
  // Careers and stories refer to mails by id, so these are collected from the data and a misspelt
  // id fails here.
  for (const auto& stage : Config::instance().devConfig.careerConfig->milestones)
    mails.push_back(MailFromId(stage.welcomeMail, level));
  for (const std::string& id : MailsNamedIn("Story_Module")) mails.push_back(MailFromId(id, level));

  std::vector<std::shared_ptr<MailInstance>> sent;
  std::set<std::string> ids;
  for (OptionalMail& mail : mails) {
    ASSERT_TRUE(mail) << "number " << &mail - mails.data();
    ids.insert(mail->mail->id);
    // The fixture has set the tip's chance to 0, so it gets 1 added; for the others a chance of 0
    // would mean that the mail never arrives by itself.
    EXPECT_GT(mail->mail->chance + (mail->mail->id == "mail_tipMobile"), 0) << mail->mail->id;
    // A mail without versions goes through once, with an empty version.
    for (const MailContent& content : mail->mail->content.empty() ? std::vector<MailContent>(1) : mail->mail->content) {
      mail->version = content.id;
      sent.push_back(GenerateMailInstance(*mail, 1, 1));
    }
  }
  {
    LogRecord log;
    // As many types are declared as were built above, so a mail added to the data without anything
    // here that sends it breaks the test.
    EXPECT_EQ(MailListData::LoadAll().mails.size(), ids.size());
    EXPECT_THAT(log.lines, IsEmpty());
  }

  std::map<std::string, Ids> placeholders;  // by language
  for (const LanguageFile& language : LXManager::GetLanguageFiles()) {
    // The instances were generated before the language changes. They must read whole in each one
    // from the values that they already hold.
    LXManager::SetCurrentLocSet(language.code);
    LogRecord log;
    for (const auto& mail : sent) {
      for (const std::string& text : {mail->From(), mail->To(), mail->Subject(), mail->Body()})
        EXPECT_THAT(text, testing::AllOf(Not(IsEmpty()), Not(HasSubstr("{{")))) << mail->id;
      for (const char* section : {"from", "to", "title", "body"})
        FillMailTemplate(mail->id, mail->version, section,
                         [&](std::string_view found) { return placeholders[language.code].emplace_back(found); });
    }
    EXPECT_THAT(log.lines, IsEmpty());
  }
  // Values are stored by position, so a translation must use the same placeholders in the same
  // order, or the wrong name would stand in the text.
  EXPECT_EQ(placeholders["de-DE"], placeholders["en-US"]);
}

TEST_F(MailsTest, AMailKeepsItsValuesAndFollowsItsText) {
  UseTexts(R"json({"mailTypes.mail_hired.from": "{{$randomTeamMember.fullName}}",
    "mailTypes.mail_hired.title": "{{NameInitials('jan van dijk')}} {{NameInitials(Jan)}} {{$nothing}} {{$person1}} {{boss.name = x}}",
    "mailTypes.mail_hired.to": "{{MailAddress(' Ann  Mary Smith')}} {{MailAddressPriv(' ')}}",
    "mailTypes.mail_hired.body": "{{$player.name}} and {{$boss.name}}"})json");
  level.player->name = "Pat", level.boss->name = "Bo";
  const auto generated = GenerateMailInstance(*Mails::ForCheat("mail_hired"), 4, 9);
  // Comes after the generation and must not show: the body below still says "Pat".
  level.player->name = "changed";
  // Sent through a save and back, so the values have to be in the instance itself.
  const auto mail = Serializer::ParseObjectGraph<MailInstance>(Serializer::SaveObjectGraphToString(generated));
  EXPECT_EQ(mail->From(), mail->mailData->sender->fullName);  // invented: there are no members
  // The first name is reduced to its first and last part, without "van". What can't be evaluated
  // stays visible between exclamation marks instead of vanishing.
  EXPECT_EQ(mail->Subject(), "J. D. J. !!{{$nothing}}!! !!{{$person1}}!! !!{{boss.name = x}}!!");
  EXPECT_EQ(mail->To(), "amsmith@dispatch.example [unknown sender]");

  UseTexts(R"({"mailTypes.mail_hired.body": "{{a}} und {{b}} und {{c}}. {{"})");
  LogRecord log;
  // The new text has other names in its placeholders, but the values go by position: first,
  // second, and none for the third, which becomes empty and is logged. An opening without an end
  // is left as it stands.
  EXPECT_EQ(mail->Body(), "Pat und Bo und . {{");
  EXPECT_THAT(log.lines, ElementsAre("No replacement for expr {{c}}"));
}

TEST_F(MailsTest, NoMailFillsTheSaves) {
  std::string address = "x", body;
  // Each call works on the result of the one inside it, so growth would compound over sixty
  // levels. One placeholder is 60 * 17 + 1 + 4 = 1025 characters long, and nine of them make up
  // the body.
  for (int i = 0; i < 60; ++i) address = "MailAddressFull(" + address + ")";
  while (body.size() < 9000) body += "{{" + address + "}}";
  UseTexts(R"({"mailTypes.mail_hired.body": ")" + body + "\"}");
  LogRecord log;
  const auto mail = GenerateMailInstance(*Mails::ForCheat("mail_hired"), 0, 0);
  size_t kept = 0;
  // The stored values are measured as well as the finished text, since it is they that go into the
  // save.
  for (const std::string& value : mail->bodyProperties) kept += value.size();
  EXPECT_LT(kept, 90'000u);
  EXPECT_LT(mail->Body().size(), 90'000u);
  EXPECT_THAT(log.lines, Contains(HasSubstr("mail_hired")));
}

TEST_F(MailsTest, FilesOfMailsAreReadAsFarAsTheyAreSound) {
  const TestFolders folders;
  engine::WriteFile(folders.Data() / "Mails/a.xml", "<mails><mail");
  engine::WriteFile(folders.Data() / "Mails/b.xml", R"(<mails>
    <mail id="m" properties="chance = 40"><priority>2</priority><chance>5</chance><attachment id="map"/>
      <content id="long"><attachment id="photo"/></content></mail>
    <mail id="m"/></mails>)");
  LogRecord log;
  // The broken file is logged with its place and doesn't keep the second from being read.
  const auto mails = MailListData::LoadAll().mails;
  ASSERT_EQ(mails.size(), 1u);
  // The chance of 40 from the properties beats the 5 of the element. Of two mails with the same id
  // the first is kept, since the second has no priority of its own.
  EXPECT_EQ(std::pair(mails[0]->priority, mails[0]->chance), std::pair(2.f, 40.f));
  EXPECT_THAT(log.lines, ElementsAre(HasSubstr("a.xml:1"), "Duplicate declaration of mail 'm'"));
  // A version adds its attachments to those of the mail: map and photo for "long". A version that
  // the mail doesn't have gets the map alone.
  for (const auto& [version, attachments] : {std::pair("long", 2u), {"other", 1u}})
    EXPECT_EQ(GenerateMailInstance({mails[0], std::make_shared<MailData>(), {}, version}, 1, 1)->attachments.size(),
              attachments);
}

TEST_F(MailsTest, StoryMailsPushTheOthersOut) {
  // Gameplay mails fill a delivery up to three, counting the story mails. Those have no such
  // limit: with one story mail two others fit, with four none do, and all four arrive.
  for (const auto& [story, gameplay] : {std::pair(0, 3), {1, 2}, {4, 0}}) {
    // The same ids are used in each round and would be held back as already received.
    level.mails.clear();
    for (int i = 0; i < story; ++i) Queue("story" + std::to_string(i), 3);
    for (int i = 0; i < 5; ++i) Queue("play" + std::to_string(i), 2);
    Queue("filler", 1);
    const Ids ids = Deliver();
    EXPECT_THAT(ids, Contains(HasSubstr("story")).Times(story));
    EXPECT_THAT(ids, Contains(HasSubstr("play")).Times(gameplay));
    EXPECT_THAT(ids, Not(Contains("filler")));
    // What found no place is dropped and doesn't wait for the next delivery.
    EXPECT_THAT(TakeQueue(), IsEmpty());
  }
  Type("mail_fakebomb").chance = Type("mail_fire_it_crowd").chance = 100;
  // The other mail has a chance of 100 too but depends on the country, as the last delivery shows.
  // The fake bomb itself doesn't come a second time.
  EXPECT_THAT(Deliver(), ElementsAre("mail_fakebomb"));
  EXPECT_THAT(Deliver(), IsEmpty());
  level.districtsData->areas[0]->isoCode = "GB";
  EXPECT_THAT(Deliver(), ElementsAre("mail_fire_it_crowd"));
}

TEST_F(MailsTest, ChanceCampaignAndRepetitionHoldMailsBack) {
  const auto queueAll = [&] {
    Queue("once", 3);
    // Queues two mails with the same id. A normal delivery takes one of them.
    Queue("again", 3).repeat = Queue("again", 3).repeat = true;
    Queue("never", 3).chance = 0;
    Queue("campaign", 3).career = true;
  };
  queueAll();
  EXPECT_THAT(Deliver(), UnorderedElementsAre("once", "again"));
  queueAll();
  level.campaignData.isCampaignPlay = true;
  // "once" has been received and may not repeat, while the campaign's mail gets its turn now that
  // a campaign is played.
  EXPECT_THAT(Deliver(), UnorderedElementsAre("again", "campaign"));
  queueAll();
  Config::instance().devConfig.mailConfig->sendAlwaysMails = true;
  // The setting overrides the chance of 0 and the rule of one mail per id. It doesn't bring back
  // mails that were received and may not repeat.
  EXPECT_THAT(Deliver(), UnorderedElementsAre("again", "again", "never", "mail_fakebomb"));
}

TEST_F(MailsTest, AFloodOfMailsAndNamesWithoutEndDontFillTheSave) {
  for (int i = 0; i < 200; ++i) Queue("flood" + std::to_string(i), 3);
  // Story mails know no limit of three, but even they stop at 40 in one delivery.
  EXPECT_THAT(Deliver(), testing::SizeIs(40));
  const auto person = std::make_shared<PersonDetails>();
  person->fullName = std::string(50'000, 'x');
  Queue("long", 3);
  // The mail holds a person whose name is 50,000 characters long and would be saved with it, so it
  // isn't delivered; its neighbour in the queue still is.
  LevelDataHelper::AddMail(
      MailToSend{std::make_shared<MailType>(MailType{.id = "longer", .priority = 3, .chance = 100}),
                 std::make_shared<MailData>(MailData{.person1 = person})});
  EXPECT_THAT(Deliver(), ElementsAre("long"));
}

TEST_F(MailsTest, EachTipComesOnceAndGroupsAfterSelecting) {
  Type("mail_tipMobile").chance = 100, Type("mail_fakebomb").chance = 0;
  // The order of the tips is drawn by chance, so a single run could come out right by luck.
  for (int playthrough = 0; playthrough < 10; ++playthrough) {
    level.mails.clear();
    Ids tips;
    for (int duty = 0; duty < 6; ++duty)
      for (const std::string& id : Deliver()) tips.push_back(id);
    ASSERT_EQ(std::set(tips.begin(), tips.end()).size(), tips.size());
    // Each version came once and then no more, which needs at least as many duties as there are
    // versions.
    ASSERT_EQ(tips.size(), Type("mail_tipMobile").content.size());
    ASSERT_LT(std::ranges::find(tips, "mail_tipMobile_multiselect"),
              std::ranges::find(tips, "mail_tipMobile_grouping"));
  }
}

TEST_F(MailsTest, TheReplyToAnAnswerComesAlsoAfterLoading) {
  Type("mail_beer").chance = Type("mail_beer2").chance = 100;
  Hire(MemberType::POLICEMAN);
  LevelDataHelper::AddMail(Mails::Beer(level));
  Deliver();
  LevelDataHelper::AnswerMail(*level.mails.at(0), 1);
  // Saved between the answer and its reply, so the reply that is still waiting has to be in the
  // text of the save.
  const auto loaded = LevelFromText(*LevelToText(level, false, {}));
  // The running level is now the loaded one. The fixture's references still mean the old level,
  // hence the use of loaded from here on.
  game.Game().SetLevelData(loaded);
  LevelDataHelper::DeliverMails();
  ASSERT_EQ(loaded->mails.size(), 2u);
  EXPECT_EQ(loaded->mails[0]->id, "mail_beer2");
  // Compares pointers: the reply must refer to the very invitation in the list, not to a second
  // copy of it.
  EXPECT_EQ(loaded->mails[0]->inReplyTo, loaded->mails[1]);
}

TEST_F(MailsTest, TheBossAndTheCrewWriteAboutTheLastDuties) {
  SquadOf(Hire(MemberType::MEDIC, Sex::FEMALE));
  // The crew is one woman, and no invitation to a beer comes. The 89 is still among the last five
  // duties and spoils the praise.
  Played({89, 90, 92, 99, 100});
  EXPECT_THAT(AfterDuty(), IsEmpty());
  SquadOf(Hire(MemberType::MEDIC));
  // Now the last five run from 90 to 100, and the squads include a man.
  Played({95});
  EXPECT_THAT(AfterDuty(), ElementsAre("mail_goodjob", "mail_beer"));
  Played({40, 0, 10});
  // Six incidents that left the map, one of them timed out, add the complaint about being
  // outnumbered to the one about poor results.
  level.dutiesStatistics.back()->incidentsRemovedFromMap.resize(6);
  level.dutiesStatistics.back()->incidentsStats = {{.timedOut = 1}};
  EXPECT_THAT(AfterDuty(), ElementsAre("mail_badjob", "mail_outnumbered"));
  BeforeDutyMails::CheckMails(level);
  EXPECT_THAT(TakeQueue(), ElementsAre("mail_emptyunits"));
}

TEST_F(MailsTest, MembersWriteOfTheirOwnTroubles) {
  const auto officer = Hire(MemberType::POLICEMAN);
  Hire(MemberType::DOG);
  // Four duties in the reserve pass in silence and the fifth is too much. The dog waits just as
  // long and never writes.
  for (int duty = 1; duty < 5; ++duty) EXPECT_THAT(AfterDuty(), IsEmpty());
  EXPECT_THAT(AfterDuty(), ElementsAre("mail_bored"));

  SquadOf(officer);
  level.progressData->gearSwapUnlocked = true;
  // The wish for better gear needs both: swapping must be unlocked, and there must be a kit to
  // wish for.
  level.progressData->unlockedGears = {GameContent::instance().GetGearTypeById("ge_swat")};
  EXPECT_THAT(AfterDuty(), ElementsAre("mail_needgear"));
  EXPECT_EQ(officer->daysAtReserve, 0);
  Hire(MemberType::POLICEMAN, Sex::FEMALE)->AssignGear(std::make_shared<GearInstance>("ge_taser"));
  level.injuredMembers = {officer};
  officer->daysAtHospital = 3;
  EXPECT_THAT(AfterDuty(), IsEmpty());
  officer->daysAtHospital = 4;
  // Three days in hospital bring nothing, four bring a letter. Which of the two it is may vary, so
  // either is accepted.
  EXPECT_THAT(AfterDuty(), ElementsAre(testing::AnyOf("mail_injuredman", "mail_hospitalbored")));
}

TEST_F(MailsTest, ReinforcementsWriteNoMails) {
  const auto officer = Hire(MemberType::POLICEMAN);
  const Mails::Incidents::Source scene{"Fire", {SquadOf(officer)}, nullptr, officer};
  // The scene shares its squad by pointer, so the change reaches it although the scene is const.
  // Apart from this flag the squad and the officer are ordinary ones, and still each of the ids
  // gives no mail.
  scene.visitors[0]->reinforcements = true;
  for (const char* id : {"mail_threats", "mail_ignore", "mail_mother", "mail_bored"})
    EXPECT_FALSE(Mails::Incidents::MailById(id, scene)) << id;
}

TEST_F(MailsTest, AnAnswerIsAnsweredWithTheNextDelivery) {
  Hire(MemberType::FIREMAN);
  const auto invitation = GenerateMailInstance(*Mails::Beer(level), 1, 1);
  // Choosing the option merely queues the reply; CheckNewMails delivers it.
  invitation->ExecActionOnSend(*Type("mail_beer").option1);
  level.dutyNumber = 2, level.monthFreeGameCustomize = 10, level.dayFreeGameCustomize = 25;
  LevelDataHelper::CheckNewMails();
  ASSERT_EQ(level.mails.size(), 1u);
  const MailInstance& reply = *level.mails[0];
  EXPECT_EQ(reply.inReplyTo, invitation);
  EXPECT_EQ(reply.From(), invitation->From());
  // The reply is dated for the duty ahead, 3 when the level stands at 2.
  EXPECT_EQ(std::pair(reply.dutyNr, reply.monthNr), std::pair(3, 11));
}

TEST_F(MailsTest, UnlocksAreNewsOnlyAfterTheFirstDuties) {
  const auto car = std::make_shared<VehicleInstance>("ve_polcar");
  // The same calls are made in both rounds. Those at duty 1 leave nothing, those at duty 2 give
  // one letter each, and an empty list of gear gives none.
  for (level.dutyNumber = 1; level.dutyNumber <= 2; ++level.dutyNumber) {
    LevelDataHelper::SendVehicleMails({car});
    LevelDataHelper::SendVehicleMails({car});
    LevelDataHelper::SendGearMails({});
  }
  EXPECT_THAT(Deliver(), ElementsAre("mail_vehicle_unlocked_single", "mail_vehicle_unlocked_single"));
  EXPECT_THAT(level.mails[0]->Body(), HasSubstr(LXManager::Get("text.descriptions.ve_polcar")));
}

TEST_F(MailsTest, ALetterNamesAsManyNewVehiclesAsFit) {
  level.dutyNumber = 3;
  LevelDataHelper::SendVehicleMails(std::vector(500, std::make_shared<VehicleInstance>("ve_polcar")));
  Deliver();
  // The list of names is cut to fit and closed with a count of the rest. The cut must not go
  // through a placeholder, which would leave its opening in the text.
  EXPECT_THAT(level.mails.at(0)->Subject(), testing::EndsWith(" more"));
  EXPECT_THAT(level.mails[0]->Body(), testing::AllOf(testing::EndsWith(" more"), testing::Not(HasSubstr("{{"))));
}

TEST_F(MailsTest, TheNewestMailIsOnTopAndOneIsOpen) {
  int updates = 0;
  LevelDataHelper::MailsUpdated.Add(this, [&](const auto&) { ++updates; });
  const auto old = std::make_shared<MailInstance>(), a = std::make_shared<MailInstance>(),
             b = std::make_shared<MailInstance>();
  level.mails = {old};
  LevelDataHelper::SendMails({});
  LevelDataHelper::SendMails({a, b});
  // Each mail is put on top in turn, so the last of a batch comes first.
  EXPECT_THAT(level.mails, ElementsAre(b, a, old));
  LevelDataHelper::SetMailSeen(*a);
  LevelDataHelper::SetMailSeen(*b);
  // Opening b closes a, but a stays seen.
  EXPECT_TRUE(a->seen && !a->isOpened && b->seen && b->isOpened && !old->seen);
  // One for the two mails sent together and one for each mail opened. The empty list gives no
  // notice.
  EXPECT_EQ(updates, 3);
}

}  // namespace
}  // namespace corvantis
