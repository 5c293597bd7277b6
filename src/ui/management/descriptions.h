// What tooltips and the panes above the shops say of the things that can be had.
#pragma once
#include <string>

#include "ui/toolkit/tooltips/tooltipcontent.h"

namespace corvantis {

class EquipmentType;
class GearType;
class ManagementObject;
class PersonResource;
class VehicleType;

// In the player's language; a kit of the player's own goes by the name that it was given.
std::string CatalogueName(const ManagementObject& object);
std::string CatalogueDescription(const ManagementObject& object);
std::string OccupationText(const PersonResource& person);

TooltipContent DescribePerson(const PersonResource& person);
TooltipContent DescribeVehicle(const VehicleType& vehicle);
TooltipContent DescribeGear(const GearType& gear);
TooltipContent DescribeEquipment(const EquipmentType& piece);

}  // namespace corvantis
