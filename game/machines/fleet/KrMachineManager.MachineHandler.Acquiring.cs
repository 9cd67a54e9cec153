/*
 * Brings machines to the player by purchase, rent or loan, turns a rented machine into a bought
 * one, and repairs stored ones. A new machine must pass the tests of entry, room, money and place
 * before anything is booked. PutOnLocation finds the place and PutAt makes the machine there
 * through SpawnMachine, which also enters its existence. Price, statistics and achievements
 * follow, kept in the active profile.
 */
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

public partial class KrMachineManager
{
    // The player comes by a machine.
    public partial class MachineHandler
    {
        /// <summary>
        /// Puts a new machine on a location and books its price. Nothing has changed when this is false: the player cannot have the
        /// machine now, cannot pay it, or there is no room for it.
        /// </summary>
        internal bool InternalBuyVehicle(
            KrMachine.MachineID machineID, KrMachineExistence existence, string locationUID, float priceFactor = 1)
        {
            // The entry must stand at None, so a model that is stored, lent or owned already is
            // refused, as is an unknown id.
            if (Find(machineID) is not { machineExistence: KrMachineExistence.None } entry || !MayBeHandedOut(entry, existence))
                return false;
            // Renting costs nothing at this point: BookRent takes the rent when the machine goes
            // back or is bought.
            int price = existence == KrMachineExistence.Purchased ? PriceOf(machineID, priceFactor) : 0;
            if (!KrEconomyManager.CanPay(price)) return false;
            KrProfile.MachineStatsData stats = KrProfileManager.ActiveProfile.GetMachineStats(machineID);
            bool isFirstOfModel = !stats.wasBoughtByPlayer;
            // The last step that can fail comes before any money is spent, so a missing place
            // needs no refund.
            if (!PutOnLocation(entry, existence, locationUID)) return false;

            stats.ecoCycleTimeStamp = KrEconomyManager.Instance.CurrentCycleTime;
            if (existence == KrMachineExistence.Purchased) BookPurchase(entry, price, priceFactor, isFirstOfModel);
            else if (existence == KrMachineExistence.Rented) CountRent(entry);
            return true;
        }

        /// <summary>
        /// As if the machine were given back and bought anew, but it stays where it is. False when it isn't rented, or the player can't pay
        /// its rent and its price, and then says so.
        /// </summary>
        internal bool BuyRented(KrMachine.MachineID machineID, float priceFactor)
        {
            if (Find(machineID) is not { machineExistence: KrMachineExistence.Rented } entry) return false;
            KrEconomyManager economy = KrEconomyManager.Instance;
            int price = PriceOf(machineID, priceFactor);
            // Both sums are spent below, so they are tested together: a price of 50,000 with 3,000
            // rent due needs 53,000.
            if (!KrEconomyManager.CanPay(price + economy.GetRentDue(machineID))) return false;
            KrProfile.MachineStatsData stats = KrProfileManager.ActiveProfile.GetMachineStats(machineID);
            // The rent goes first, while the rented time is still there for the log. BookRent also
            // sets the condition to 1, so the player buys a machine as good as new.
            BookRent(entry, stats.inGameTimeOwned);
            stats.inGameTimeOwned = 0;
            stats.ecoCycleTimeStamp = economy.CurrentCycleTime;
            // SpawnMachine does not run here, so the existence is changed by hand. The machine
            // already takes up its room in the world.
            entry.machineExistence = KrMachineExistence.Purchased;
            BookPurchase(entry, price, priceFactor, isFirstOfModel: !stats.wasBoughtByPlayer);
            return true;
        }

        /// <summary>
        /// Check and booking use this one rounded amount. A list price of 80,000 at a factor of 0.9
        /// gives 72,000.
        /// </summary>
        private static int PriceOf(KrMachine.MachineID machineID, float priceFactor) =>
            KrMoney.Round(KrEconomyManager.Instance.GetMachinePrice(machineID) * priceFactor);

        /// <summary>
        /// Expects a price that can be paid and a machine that is Purchased already, because
        /// CountPurchase logs the size of the fleet with it. paidShare keeps the factor, not the
        /// amount.
        /// </summary>
        private void BookPurchase(KrMachine.MachineData entry, int price, float priceFactor, bool isFirstOfModel)
        {
            KrProfileManager.ActiveProfile.Spend(TransactionItem.MachinePurchase, price, KrAnalytics.MoneySpentCategory.VehicleBought);
            CountPurchase(entry, price, isFirstOfModel);
            KrProfile.MachineStatsData stats = KrProfileManager.ActiveProfile.GetMachineStats(entry.machineID);
            stats.wasBoughtByPlayer = true;
            stats.paidShare = priceFactor;
        }

        /// <summary>
        /// A location-bound machine is handed out as PermanentRent and nothing else, however many
        /// machines there are. Any other needs a free slot below MAX_MACHINE_COUNT, except a
        /// Temporary one, which may go beyond it.
        /// </summary>
        private bool MayBeHandedOut(KrMachine.MachineData entry, KrMachineExistence existence)
        {
            if (entry.locationBoundMachine) return existence == KrMachineExistence.PermanentRent;
            return existence == KrMachineExistence.Temporary || CanSpawnNewMachine(showMessage: false);
        }

        /// <summary>The place is found first, so that no machine is made that would stand nowhere.</summary>
        internal bool PutOnLocation(KrMachine.MachineData entry, KrMachineExistence existence, string locationUID)
        {
            if (KrLocationManager.Instance.GetLocation(locationUID) is not { } location)
            {
                Log.Error($"Location with ID {locationUID} not found! CriticalError - Machine can not be spawned!");
                return false;
            }
            bool isStationary = entry.type == KrMachineType.Stationary;
            // A stationary machine is matched by its footprint and gets no global point, while the
            // others may get one.
            KrPoint place = isStationary ? location.GetFreeJumpPoint(entry.triggerSize, entry.triggerCenter, includeGlobalPoints: false)
                : location.GetFreeJumpPoint(entry, includeGlobalPoints: true);
            if (place.IsNull())
            {
                KrUIWindowController.ShowMessageWindow(isStationary ? KrText.noSpawnpointFound : KrText.noJumpPointAvailable, 2);
                return false;
            }
            SetObjectParams how = SetObjectParams.ResetStore;
            if (location.type != KrLocationType.CraneArea) how |= SetObjectParams.BackToTheWallInsteadOfCenterOffset;
            return PutAt(entry, existence, place, how);
        }

        private bool PutAt(KrMachine.MachineData entry, KrMachineExistence existence, KrPoint place, SetObjectParams how)
        {
            // PlaceStartMachine can hand over a null point too, so that is tested before the
            // position is read. The record is null because a new machine has no saved state.
            if (place.IsNull()
                || SpawnMachine(entry.machineID, place.position, place.rotation, existence, null, ignoreOffset: false) is null)
                return false;
            entry.machineInstance!.SetObject(place, how, ResetObjectType.SetPosition);
            return true;
        }

        private void CountPurchase(KrMachine.MachineData entry, int price, bool isFirstOfModel)
        {
            KrProfile profile = KrProfileManager.ActiveProfile;
            if (CountsForFirstMachine(entry))
            {
                // Asked before the increase, which may itself unlock the achievement and so keep
                // the message from showing.
                if (!KrAchievementManager.AchievementUnlocked(KrAchievements.FirstBoughtMachine)) Congratulate();
                KrAchievementManager.IncreaseAchievement(KrAchievements.FirstBoughtMachine, 1);
            }
            if (entry.type == KrMachineType.Trailer) KrAchievementManager.IncreaseAchievement(KrAchievements.FirstBoughtTrailer, 1);
            if (isFirstOfModel) KrAchievementManager.IncreaseAchievement(KrAchievements.AllMachinesBought, 1);
            if (profile.Data.PlayerStats.AddManufacturer(entry.manufacturer))
                KrAchievementManager.IncreaseAchievement(KrAchievements.BrandDiversity, 1);
            profile.IncreaseBoughtMachines();
            KrAnalytics.LogVehiclePurchase(
                entry.machineID.ToString(), price, profile.TotalPlayedTime, allMachines.Count(static machine => machine.IsOwnedByPlayer));
        }

        /// <summary>Without a word about the reward the player's money would not add up.</summary>
        private static void Congratulate()
        {
            int reward = KrAchievementManager.GetRewardMoney(KrAchievements.FirstBoughtMachine);
            KrUIWindowController.ShowConfirmWindow(KrText.FirstBoughtMachineMessage_h.Translate(),
                KrText.FirstBoughtMachineMessage.Translate(MoneyText.Plain(reward)), null);
        }

        /// <summary>
        /// Runs after the machine has joined activeMachines, so the first rented one is logged with
        /// a count of 1.
        /// </summary>
        private void CountRent(KrMachine.MachineData entry)
        {
            if (CountsForFirstMachine(entry)) KrAchievementManager.IncreaseAchievement(KrAchievements.FirstRentedMachine, 1);
            KrAnalytics.LogVehicleRent(entry.machineID.ToString(), KrProfileManager.ActiveProfile.TotalPlayedTime,
                activeMachines.Count(static machine => machine.machineExistence == KrMachineExistence.Rented));
        }

        /// <summary>
        /// The level applies to both types, since "or" belongs to the pattern: a stationary machine
        /// at level 0 does not count, and a trailer does not at any level.
        /// </summary>
        private static bool CountsForFirstMachine(KrMachine.MachineData entry) =>
            entry.type is KrMachineType.Vehicle or KrMachineType.Stationary && entry.unlockLevel > 0;

        /// <summary>Only a stored machine can be repaired. The price is the same however much is repaired.</summary>
        public void InternalRepairMachine(KrMachine.MachineID machineID, float amount)
        {
            if (storedMachines.Find(entry => entry.machineID == machineID) is not { } entry) return;
            int price = KrMoney.Round(KrEconomyManager.Instance.GetMachineRepairCosts(machineID));
            if (!KrEconomyManager.CanPay(price)) return;
            Mission.KrMissionManager.IsMaintenanceTutorialSeen = true;
            KrProfileManager.ActiveProfile.Spend(TransactionItem.MachineMaintainings, price, KrAnalytics.MoneySpentCategory.VehicleRepair);
            // The new total is handed over, not the increase: a condition of 0.5 and an amount of
            // 0.25 give 0.75.
            entry.RestoreMachineCondition(entry.machineCondition + amount);
        }
    }
}
