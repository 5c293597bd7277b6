/*
 * Tests how the management screens' controller, its selection, panels and shop, and the static
 * ViewData keep in step, without showing any screens. The fixture writes down what they announce
 * as short texts, so a test can compare the order of events as well as the resulting state. Most
 * tests make a few requests as a player would and then read the state back from another side, for
 * example selecting on the map and asking the cards. Further tests cover the level data behind
 * these screens: squads, mails, district prices, skills and gear kits.
 */
#include <gmock/gmock.h>

#include "calls/callwindow.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/mailtype.h"
#include "catalogue/predefinedsquad.h"
#include "city/cityarea.h"
#include "city/district.h"
#include "level/economy/squadoffer.h"
#include "level/economy/squads.h"
#include "level/mailbox.h"
#include "level/mails.h"
#include "level/weather.h"
#include "level/weatherforecast.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"
#include "staff/skilllines.h"
#include "staff/squad.h"
#include "staff/teammember.h"
#include "staff/vehicleinstance.h"
#include "support/managedgame.h"
#include "ui/management/geareditor/geardraft.h"
#include "ui/state/viewdata.h"
#include "units/command/unitselection.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

// Subscribes to the selection, the panels and the filter for the length of one test. A selection
// becomes "+SQUAD 1" and its end "-SQUAD 1", the number being that of the squad even for a vehicle
// or gear.
class ManagementRequests : public testing::Test, public ManagedGame, public engine::Subscriber {
 public:
  ManagementRequests() : ManagedGame(Screens::NONE) {
    using engine::NameOf;
    panels.ShopToggled.Add(this, [this](ShopType shop) { events.push_back("shop " + NameOf(shop)); });
    panels.InfoToggled.Add(this, [this](InfoType info) { events.push_back("info " + NameOf(info)); });
    selection.ElementSelected.Add(this, [this](const SelectedElement& change) {
      events.push_back((change.selected ? "+" : "-") + NameOf(change.type) + " " +
                       std::to_string(change.squad->number));
    });
    ViewData::FilterUpdated.Add(this, [this](bool, ObjectType, District*) { events.push_back("filter"); });
  }
  // Hands over the list and leaves an empty one behind, so each expectation sees just what was
  // announced since the previous call. A bare call throws away what was announced so far.
  std::vector<std::string> Events() { return std::exchange(events, {}); }
  static GearDraft::Piece Piece(const char* id) { return GameContent::instance().GetEquipmentTypeById(id); }

  ManagementPanels& panels = Controller().panels;
  SquadSelection& selection = Controller().selection;
  std::vector<std::string> events;
};

TEST_F(ManagementRequests, EventsComeInTheirOrder) {
  // With nothing selected there is nothing to announce.
  selection.DeselectAll();
  EXPECT_THAT(Events(), ElementsAre());
  selection.SelectVehicle(SquadNumber(1));
  EXPECT_THAT(Events(), ElementsAre("+SQUAD 1", "+VEHICLE 1", "filter", "shop VEHICLES"));
  // A change of squad closes the old selection from the inside out, vehicle before squad, and
  // opens the new one from the outside in, squad before gear. The filter and the shop follow when
  // the selection is settled.
  selection.SelectGear(SquadNumber(2)->members[0]);
  EXPECT_THAT(Events(), ElementsAre("-VEHICLE 1", "-SQUAD 1", "+SQUAD 2", "+GEAR 2", "filter", "shop GEARS"));
  // An info panel and a shop don't stay open together: the panel is announced first, then the
  // shop's closing.
  panels.ToggleInfoPanel(InfoType::DISTRICTS);
  EXPECT_THAT(Events(), ElementsAre("info DISTRICTS", "shop NONE"));

  Controller().SelectDistrict(Game().cityArea->districts.front().get(), false);
  Controller().SelectDispatcher();
  Events();
  // No shop was open this time, so the panel's own event stands alone. The chosen district is let
  // go with it.
  panels.ToggleInfoPanel(InfoType::INCIDENTS_STATS);
  EXPECT_THAT(Events(), ElementsAre("info INCIDENTS_STATS"));
  EXPECT_FALSE(ViewData::SelectedDistrict());
}

TEST_F(ManagementRequests, WhoLeavesTheDispatchersForTheMapMayPlaceUnitsThere) {
  // Both ways out are tried, to another panel and to none. Either way the dispatcher filter has to
  // end.
  for (const InfoType next : {InfoType::WEATHER, InfoType::NONE}) {
    panels.ToggleInfoPanel(InfoType::DISTRICTS);
    Controller().SelectDistrict(Game().cityArea->districts.front().get(), false);
    Controller().SelectDispatcher();
    EXPECT_EQ(ViewData::CurrentFilterMode(), ObjectType::DISPATCHER);
    panels.ToggleInfoPanel(next);
    EXPECT_EQ(ViewData::CurrentFilterMode(), ObjectType::NONE);
  }
}

TEST_F(ManagementRequests, CardsAndUnitsAreSelectedTogether) {
  selection.SelectSquad(SquadNumber(1));
  // Toggling adds to the selection, so two units are selected on the map as well. Selecting one
  // unit there replaces both and carries over to the cards.
  selection.ToggleSquad(SquadNumber(2));
  EXPECT_EQ(Game().unitSelection->SelectedUnits().size(), 2u);
  Game().unitSelection->SelectUnit(*SquadNumber(3)->unit);
  EXPECT_TRUE(selection.IsSelected(*SquadNumber(3)));
  EXPECT_FALSE(selection.IsSelected(*SquadNumber(1)));

  selection.SelectVehicle(SquadNumber(3));
  // Buying the vehicle the squad already has is accepted, and the selection, the unit and the open
  // shop must survive the purchase.
  EXPECT_TRUE(Controller().shop.Buy(SquadNumber(3)->vehicle));
  EXPECT_TRUE(selection.IsSelected(*SquadNumber(3), SelectionType::VEHICLE));
  EXPECT_TRUE(SquadNumber(3)->unit->isSelected) << "or a click on the map wouldn't place it";
  EXPECT_EQ(panels.CurrentShop(), ShopType::VEHICLES);
  // Picking another unit on the map keeps the shop open and merely changes the squad it is for.
  Game().unitSelection->SelectUnit(*SquadNumber(1)->unit);
  EXPECT_EQ(panels.CurrentShop(), ShopType::VEHICLES);
  EXPECT_EQ(selection.SelectedSquad(), SquadNumber(1));
  Controller().SelectDispatcher();
  EXPECT_EQ(selection.SelectedSquad(), SquadNumber(1));
}

TEST_F(ManagementRequests, TheGearEditorLeadsBackToWhomeverGearWasOpenedFor) {
  const auto member = SquadNumber(2)->members[0];
  selection.SelectGear(member);
  selection.SelectVehicle(SquadNumber(1));
  // Selecting a vehicle of another squad in between doesn't make the selection forget the member
  // whose gear was opened.
  selection.SelectLastGear();
  EXPECT_EQ(selection.SelectedMember(), member);
  EXPECT_EQ(panels.CurrentShop(), ShopType::GEARS);
}

TEST_F(ManagementRequests, AReplacementGoesOnUntilItsSeatIsEmpty) {
  const auto squad = SquadNumber(1);
  const size_t crew = squad->members.size();
  // A copy, so that erase_if leaves the level's own list alone. Two recruits of the squad's
  // service are needed, because the loop below hires one after the other.
  auto recruits = Level().buyableMembers;
  std::erase_if(recruits, [&](const auto& person) { return person->type != squad->Type(); });
  ASSERT_GE(recruits.size(), 2u);
  // Called once for both purchases: the second recruit takes the seat from the first, and the size
  // of the crew stays the same.
  selection.ReplaceMember(squad->members.front());
  for (const auto& recruit : {recruits[0], recruits[1]}) {
    EXPECT_TRUE(Controller().shop.Buy(recruit));
    EXPECT_EQ(squad->members.front(), recruit);
    EXPECT_EQ(squad->members.size(), crew);
  }
  // The empty seat ends the replacement but not the selection of its squad.
  Controller().shop.Unassign(squad->members.front());
  EXPECT_FALSE(selection.MemberToReplace());
  EXPECT_EQ(selection.SelectedSquad(), squad);
}

TEST_F(ManagementRequests, ASquadThatIsGoneIsNoLongerSelected) {
  selection.SelectVehicle(SquadNumber(1));
  LevelDataHelper::RemoveSquad(SquadNumber(1), true);
  EXPECT_FALSE(selection.SelectedSquad());
}

TEST_F(ManagementRequests, AClickCannotUndoTheDistrictChosenInItsFrame) {
  District* district = Game().cityArea->districts.front().get();
  Controller().SelectDistrict(district, false);
  // The flag marks a click on the map. In the frame in which the district was chosen such a click
  // must not clear it, and one frame later the same call does.
  Controller().SelectDistrict(nullptr, true);
  EXPECT_EQ(ViewData::SelectedDistrict(), district);
  Frames(1);
  Controller().SelectDistrict(nullptr, true);
  EXPECT_FALSE(ViewData::SelectedDistrict());
}

TEST_F(ManagementRequests, TheStartCanBeVetoedAndDropsEveryEmptySquad) {
  const size_t squads = Level().squads.size();
  Controller().CreateNewSquad();
  // The second call adds nothing while the first new squad is still empty, so two calls raise the
  // count by one. The direct CreateSquad below is there for a further empty squad.
  Controller().CreateNewSquad();
  EXPECT_EQ(Level().squads.size(), squads + 1);
  LevelDataHelper::CreateSquad();

  // A subscriber can veto the start through the arguments, which it gets by reference. The veto
  // must leave the panels visible, and it has to be removed before the second attempt can succeed.
  Controller().DutyStarting.Add(this, [](StartDutyEventArgs& args) { args.canStart = false; });
  EXPECT_FALSE(Controller().StartDutyNow());
  EXPECT_FALSE(panels.ArePanelsHidden());
  Controller().DutyStarting.RemoveAll(this);
  EXPECT_TRUE(Controller().StartDutyNow());
  EXPECT_EQ(Level().squads.size(), squads);
}

TEST_F(ManagementRequests, APauseFromBeforeViewOnlyCanBeEndedAfterIt) {
  StartQuietDuty();
  // This pause is the player's own. View-only mode stops the clock too, but leaving it must not
  // end a pause that was there before, and a single toggle afterwards must.
  TimeController::TogglePause();
  Controller().ChangeViewOnly(true);
  Controller().ChangeViewOnly(false);
  EXPECT_TRUE(TimeController::Paused());
  TimeController::TogglePause();
  EXPECT_FALSE(TimeController::Paused());
}

TEST_F(ManagementRequests, ViewOnlyStopsTheClockChangesNothingAndEndsWithACall) {
  StartQuietDuty();
  Controller().ChangeViewOnly(true);
  EXPECT_TRUE(TimeController::Paused());
  const auto squad = SquadNumber(1);
  // A copy of the members, to compare with after the refused purchase and the two calls that must
  // have no effect. Selecting is still possible in this mode.
  const auto crew = squad->members;
  selection.SelectVehicle(squad);
  EXPECT_FALSE(Controller().shop.Buy(squad->vehicle));
  Controller().shop.Unassign(crew[0]);
  Controller().Remove(squad);
  EXPECT_EQ(squad->members, crew);

  CallWindow& line = *Game().callWindow;
  // The call is started and its routine run at once, so that it rings without waiting. Ringing
  // ends the view-only mode together with its pause, and while it goes on the mode can't be
  // entered again.
  line.StartRoutine(line.StartCall({.id = "c_pan_fire", .planned = false}));
  ASSERT_TRUE(line.IsRinging());
  EXPECT_FALSE(Controller().ViewOnly());
  EXPECT_FALSE(TimeController::Paused());
  Controller().ChangeViewOnly(true);
  EXPECT_FALSE(Controller().ViewOnly());
}

TEST_F(ManagementRequests, AReadyMadeSquadCostsWhatItSaysAndItsCrewIsHiredOnce) {
  // Kept in a variable because offer is an iterator into it and is used to the end of the test.
  const auto offers = SquadOffer::Available();
  const auto offer = std::ranges::find_if(offers, &SquadOffer::IsComplete);
  ASSERT_NE(offer, offers.end());
  const int money = Level().money;
  EXPECT_TRUE(Controller().shop.Buy(*offer));
  EXPECT_EQ(Level().money, money - offer->price);
  // The squad that was bought stands first in the level's list.
  EXPECT_EQ(Level().squads.front()->members.size(), offer->squad->members.size());
  EXPECT_FALSE(Controller().shop.Buy(*offer));
}

TEST_F(ManagementRequests, ADistrictMustBeAddedOnceTheDearestNeighbourIsPaidFor) {
  // The points equal both the cheapest and the dearest price. When the dearest rises to 11, 10
  // points no longer force an extension but still pay for the cheapest, so it may be added without
  // having to be.
  Level().careerPoints = Level().distictNeighberCostMin = Level().distictNeighberCostMax = 10;
  EXPECT_FALSE(Controller().MustAddDistrict());  // there is none left
  // A new object, so that the area added next doesn't end up among the level's own districts.
  Level().neighboursData = std::make_shared<DistrictsData>(*Level().districtsData);
  Level().neighboursData->areas.push_back(Level().districtsData->areas.front());
  EXPECT_TRUE(Controller().MustAddDistrict());
  Level().distictNeighberCostMax = 11;
  EXPECT_FALSE(Controller().MustAddDistrict());
  EXPECT_TRUE(Controller().CanAddDistrict(Level()));
  Level().neighboursData->areas.push_back(std::make_shared<DistrictBounds>());
  EXPECT_FALSE(Controller().CanAddDistrict(Level())) << "the view can't show one without an outline";
}

TEST_F(ManagementRequests, HeatAndDownpoursQueueTheirMailsInScenariosToo) {
  Level().isScenario = true;
  struct Case {
    float temperature, rain;
    size_t mails;
  };
  // Heat counts from 30 and rain from 10, the limits included: 29.9 with 8 queues nothing, 30 or
  // 10 alone queue one mail and both together two.
  for (const auto [temperature, rain, mails] : {Case{29.9f, 8, 0}, {30, 0, 1}, {-10, 10, 1}, {30, 10, 2}}) {
    // The queue grows from case to case, so the difference is what is checked.
    const size_t before = Level().mailBox.MailsToSend().size();
    const auto forecast = std::make_shared<WeatherForecast>();
    // One entry of each is set, which shows that a single value is enough to queue the mail.
    forecast->temperature[3] = temperature, forecast->precipitation[7] = rain;
    LevelDataHelper::UpdateWeatherForecast(forecast);
    EXPECT_EQ(Level().mailBox.MailsToSend().size() - before, mails) << temperature;
  }
  // Once the check before the duty has run, no weather mail may be left waiting.
  LevelDataHelper::CheckBeforeDutyMails();
  for (const MailToSend& late : Level().mailBox.MailsToSend())
    EXPECT_THAT(late.mail->id, testing::Not(testing::HasSubstr("weather")));
}

TEST_F(ManagementRequests, TheHeadingStandsBeforeAllSevenEfficiencies) {
  TeamMember& member = *SquadNumber(1)->members[0];
  // Three skills at zero must not shorten the list. Its nine lines are one opening line, the
  // heading at index 1 and the seven efficiencies.
  member.accuracy = member.firstAid = member.technicalSkill = 0;
  const auto lines = TeamMemberSkillTooltip::GetSkills(member);
  ASSERT_EQ(lines.size(), 9u);
  EXPECT_TRUE(lines[1].displayOnlyName);
}

TEST_F(ManagementRequests, ADraftOffersWhatIsUnlockedAndBecomesAKit) {
  // Slots are addressed by number, and tools have more than one: TOOL + 1 is the next tool slot.
  constexpr size_t FIREARM = 2, MELEE = 4, TOOL = 5;
  GearDraft draft(ObjectType::DISPATCHER);
  // A dispatcher has no kit to edit here, so the draft falls back to the police.
  EXPECT_EQ(draft.Service(), ObjectType::POLICE);
  EXPECT_THAT(draft.Offered(FIREARM), ElementsAre(Piece("e_pistol")));
  draft.Put(MELEE, Piece("e_baton"));
  draft.Put(TOOL, Piece("e_handcuffs"));
  draft.Put(TOOL + 1, Piece("e_handcuffs"));
  // Without a name no kit is created. The same draft succeeds once it has one.
  EXPECT_FALSE(draft.CreateCustomGear());

  draft.name = "Light";
  const auto kit = draft.CreateCustomGear();
  // The handcuffs were put into two slots but are paid for once, so the price is one baton and one
  // pair of handcuffs.
  EXPECT_EQ(kit->price, Piece("e_baton")->price + Piece("e_handcuffs")->price);
  EXPECT_TRUE(Level().progressData->HasGear(kit->id));
  // Creating from the same draft again gives another kit with an id of its own.
  EXPECT_NE(draft.CreateCustomGear()->id, kit->id);
  EXPECT_EQ(GearDraft(*kit).PieceIn(TOOL), Piece("e_handcuffs"));

  // A kit that already holds a piece twice is different: opened as a draft, it fills the second
  // tool slot as well.
  const GearType twice({EquipmentInstance(Piece("e_handcuffs")), EquipmentInstance(Piece("e_handcuffs"))});
  EXPECT_EQ(GearDraft(twice).PieceIn(TOOL + 1), Piece("e_handcuffs"));

  // A change of service empties the draft and changes its slots, so the fire service has none for
  // firearms.
  draft.SetService(ObjectType::FIRE);
  EXPECT_FALSE(draft.HasPieces() || draft.HasSlot(FIREARM));
}

TEST_F(ManagementRequests, EveryKitOfTheCatalogueFitsTheEditorsSlots) {
  for (const auto& gear : GameContent::instance().GetAllGears())
    if (gear->type != ObjectType::ARMY) {
      // The price serves as the check: a piece that found no slot would be missing from the sum of
      // the kit created from the draft.
      EXPECT_EQ(GearDraft(*gear).CreateGear().price, gear->price) << gear->id;
    }
}

}  // namespace
}  // namespace corvantis
