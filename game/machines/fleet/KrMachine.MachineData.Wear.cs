using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    // How the machine ages, and what it has done this month.
    public partial class MachineData
    {
        private const float NoticeableChange = 0.02f;

        /// <summary>From here on the player reads 100 %.</summary>
        private const float AsGoodAsNew = 0.995f;

        /// <summary>There is something to repair, and it would cost something.</summary>
        public bool IsWorn => machineCondition < AsGoodAsNew
            && KrMoney.Round(KrEconomyManager.Instance.GetMachineRepairCosts(machineID)) > 0;

        /// <summary>Those with which a company begins stay as they are.</summary>
        internal bool WearsOff => unlockLevel > 0 && maintenanceCost > 0;

        public void RestoreMachineCondition(float targetValue) => machineCondition = Math.Clamp(targetValue, 0, 1);

        /// <summary>The player sees the condition of a machine in the world when it falls to another quarter, or by much at once.</summary>
        public void AdjustMachineCondition(float value)
        {
            float before = machineCondition, after = before + value;
            if (IsInstantiated)
            {
                if (FallsTo(0.75f)) ShowCondition();
                else if (FallsTo(0.5f) || FallsTo(0.25f))
                {
                    ShowCondition();
                    OfferMaintenanceTutorial();
                }
                else if (MathF.Abs(value) >= NoticeableChange) ShowCondition();
            }
            RestoreMachineCondition(after);

            bool FallsTo(float limit) => before > limit && after <= limit;
        }

        private void ShowCondition()
        {
            if (machineInstance && machineInstance.MainTransform is { } main) KrUIManager.RegisterMachineCondition(machineInstance, main);
        }

        private static void OfferMaintenanceTutorial()
        {
            bool areRemindersOff = KrGameSettings.DataInstance.reminderNotificationShowings == KrGameSettings.KrRepetitionSettings.Never;
            if (!areRemindersOff && !KrMissionManager.IsMaintenanceTutorialSeen) KrMissionManager.ShowMaintenanceTutorial();
        }

        /// <summary>Called every few seconds of a game for each machine that the player has in any way.</summary>
        public void UpdateStats(float deltaTime)
        {
            KrProfile profile = KrProfileManager.ActiveProfile;
            KrProfile.MachineStatsData stats = profile.GetMachineStats(machineID);
            float minutes = deltaTime / 60, care = 1 - 0.05f * profile.Data.GasstationsBuilt;
            if (machineExistence == KrMachineExistence.Stored) RestInStore(deltaTime, isRepaired: profile.Data.WorkshopsBuilt > 0);
            else if (machineExistence == KrMachineExistence.Purchased && machineInstance
                && machineInstance == KrMachineManager.CurrentMachine)
            {
                stats.secondsUsed += deltaTime;
                EcoCycleUsedTime += deltaTime;
                if (WearsOff)
                    AdjustMachineCondition(-KrEconomyManager.Instance.GetMachineValueLossPerUsageMinute() * minutes * care);
            }
            else if (machineExistence == KrMachineExistence.Purchased)
            {
                EcoCycleIdleTime += deltaTime;
                IdleTime += deltaTime;
                if (unlockLevel > 0) machineCondition -= KrEconomyManager.Instance.GetMachineValueLossPerIdleMinute() * minutes * care;
            }
            RestoreMachineCondition(machineCondition);
            stats.inGameTimeOwned += deltaTime;
        }

        private void RestInStore(float deltaTime, bool isRepaired)
        {
            EcoCycleStoredTime += deltaTime;
            if (!isRepaired) return;
            EcoCycleRepairTime += deltaTime;
            machineCondition += KrEconomyManager.Instance.GetMachineValueRepairPerMinute() * deltaTime / 60;
        }

        /// <summary>The month's times are reported and begin anew.</summary>
        public void OnEcoCycleEnd()
        {
            if (machineExistence is KrMachineExistence.None or KrMachineExistence.Rented or KrMachineExistence.Temporary) return;
            string name = machineID.ToString();
            KrAnalytics.LogVehicleActive(name, EcoCycleUsedTime);
            KrAnalytics.LogVehicleIdle(name, EcoCycleIdleTime);
            KrAnalytics.LogVehicleStored(name, EcoCycleStoredTime);
            EcoCycleUsedTime = EcoCycleIdleTime = EcoCycleRepairTime = EcoCycleStoredTime = 0;
        }
    }
}
