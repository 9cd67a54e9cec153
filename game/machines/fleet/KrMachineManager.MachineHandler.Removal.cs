/*
 * Takes machines out of the world or the store and settles the money. UnloadMachine first clears
 * the machine away, then books a sale or the rent by its mode, and at last puts the entry in store
 * or leaves it at None with its times at 0. The load is paid out before the machine is destroyed,
 * because it is read from the live machine. UnloadAllMachines empties the whole fleet without
 * booking.
 */
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

public partial class KrMachineManager
{
    // Machines are taken out of the world, and what that brings or costs is booked.
    public partial class MachineHandler
    {
        /// <summary>Nothing is asked any more: <see cref="KrMachineManager.UnloadMachine"/> has done that.</summary>
        public void UnloadMachine(KrMachine.MachineID id, MachineUnloadMode mode)
        {
            if (Find(id) is not { } entry || entry.machineExistence == KrMachineExistence.None) return;
            bool isStored = mode == MachineUnloadMode.Store;
            // Storing twice would raise the achievement and write the log again.
            if (isStored && entry.machineExistence == KrMachineExistence.Stored) return;
            if (entry.IsInstantiated) TakeOutOfWorld(entry);
            else storedMachines.Remove(entry);

            KrProfile.MachineStatsData stats = KrProfileManager.ActiveProfile.GetMachineStats(id);
            // The owned time is handed over before it is set to 0 below. Store books neither sale
            // nor rent, and its times stay.
            if (mode == MachineUnloadMode.Sell) BookSale(entry, stats.inGameTimeOwned);
            else if (mode == MachineUnloadMode.Restitute) BookRent(entry, stats.inGameTimeOwned);
            entry.machineExistence = KrMachineExistence.None;
            if (isStored) PutInStore(entry);
            else
            {
                stats.inGameTimeOwned = 0;
                stats.ecoCycleTimeStamp = 0;
            }
        }

        /// <summary>
        /// SellLoad does nothing without an instance, so it has to run before SelfDestruct. The
        /// null at the end lets SpawnMachine take the entry again, as it refuses one that still has
        /// an instance.
        /// </summary>
        private void TakeOutOfWorld(KrMachine.MachineData entry)
        {
            SellLoad(entry);
            RemoveFromLocations(entry);
            activeMachines.Remove(entry);
            if (entry.machineInstance) entry.machineInstance.SelfDestruct();
            entry.machineInstance = null;
        }

        private void PutInStore(KrMachine.MachineData entry)
        {
            KeepInStore(entry);
            entry.IdleTime = 0;
            KrAchievementManager.IncreaseAchievement(KrAchievements.FirstStoredMachine, 1);
            KrAnalytics.LogVehicleStored(entry.machineID.ToString());
        }

        /// <summary>The next machine of the model will be new.</summary>
        private static void BookSale(KrMachine.MachineData entry, float timeOwned)
        {
            // The value is asked for while condition and times are still those of the machine
            // sold. The condition is reset below, the times in UnloadMachine.
            int revenue = KrMoney.Round(KrEconomyManager.Instance.GetMachineResellingValue(entry.machineID));
            KrProfileManager.ActiveProfile.Book(TransactionItem.MachineSale, revenue);
            KrAnalytics.LogVehicleSold(entry.machineID.ToString(), revenue, timeOwned);
            KrProfileManager.ActiveProfile.IncreaseSoldMachines();
            entry.machineCondition = 1;
            // UnloadMachine sets this too, but only after the tutorials have been updated, and
            // they should find the machine gone.
            entry.machineExistence = KrMachineExistence.None;
            KrMissionGenerator.UpdateAvailableTutorials();
        }

        /// <summary>
        /// Serves a return and BuyRented alike, so the new existence is left to the caller. With
        /// 900 due and 600 in the account, 600 is spent and logged.
        /// </summary>
        private static void BookRent(KrMachine.MachineData entry, float timeOwned)
        {
            // The account has no less than nothing.
            int costs = Math.Min(KrEconomyManager.Instance.GetRentDue(entry.machineID), KrProfileManager.ActiveProfile.PlayerMoney);
            KrProfileManager.ActiveProfile.Spend(TransactionItem.MachineRental, costs, KrAnalytics.MoneySpentCategory.VehicleRent);
            KrAnalytics.LogVehicleReturned(entry.machineID.ToString(), costs, timeOwned);
            entry.machineCondition = 1;
        }

        private static void RemoveFromLocations(KrMachine.MachineData entry)
        {
            // The loop runs over a copy, because a list that ExitLocation changed would break the
            // foreach. Uids without a location are passed over and go with the Clear below.
            foreach (string uid in entry.locationUIDs.ToArray()) KrLocationManager.Instance.GetLocation(uid)?.ExitLocation(entry);
            entry.locationUIDs.Clear();
        }

        [Unused]
        public bool HasLoadedCargos(KrMachine.MachineData entry) => entry.machineInstance && entry.machineInstance.Object
            .GetAllInChildren<IKrLoadComponent>(includeInactive: true)
            .Exists(static holder => holder.CargoObjects.Exists(static cargo => cargo));

        /// <summary>The player gets money for the loose material in the machine.</summary>
        internal static void SellLoad(KrMachine.MachineData entry)
        {
            if (!entry.machineInstance) return;
            // Value and volume are taken before the beds are cleared. The clearing keeps a second
            // call from paying for the same material.
            RefundBulk(KrMachineLoad.ValueOf(entry), KrMachineLoad.VolumeOf(entry.machineInstance));
            foreach (IKrFillState holder in entry.machineInstance.fillStateProvider)
                if (holder is KrBulkCargoComponent bed) bed.ClearCargo(refreshFillstate: false);
        }

        private static void RefundBulk(int sum, float volume)
        {
            if (sum <= 0) return;
            string money = KrUIHelper.GetMoneyString(sum, KrUIHelper.KrColorFormat.Positive, unsigned: true, showCurrencySymbol: true);
            KrUIWindowController.ShowMessageWindow(KrText.Message_RefundBulk.Translate(money, Written.Number(volume, "0.00")), 2);
            KrProfileManager.ActiveProfile.Book(TransactionItem.MaterialSale, sum);
        }

        /// <summary>The company is left: nothing is booked.</summary>
        public void UnloadAllMachines()
        {
            // The catalogue is walked, not the two lists, so an entry is reset whichever list
            // holds it. Locations are not told, unlike in RemoveFromLocations.
            foreach (KrMachine.MachineData entry in allMachines)
            {
                if (entry.machineInstance) entry.machineInstance.SelfDestruct();
                entry.machineInstance = null;
                entry.machineExistence = KrMachineExistence.None;
                entry.locationUIDs.Clear();
                entry.ClearForStop();
            }
            storedMachines.Clear();
            activeMachines.Clear();
        }
    }
}
