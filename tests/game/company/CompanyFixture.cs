using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Game.Tests;

/// <summary>A company in its first month, in the second part of the country, that may take its first loan.</summary>
public abstract class CompanyFixture : FleetFixture
{
    protected const float Month = 3600;

    protected CompanyFixture()
    {
        KrSkillSystem.ResetSkillSystem();
        Profile.Data.Level = 5;
        Profile.PlayerUnlockedEVOStage = KrEVOStage.EVO2;
        Economy.efMachineValueLossIdleTime = 0;
        Economy.efMachineValueLossUsageTime = 0;
        Economy.StartFirstCycle(Month, 0, 0, 0);
    }

    /// <summary>Skills would make the buckets of other tests larger.</summary>
    public override void Dispose()
    {
        KrSkillSystem.ResetSkillSystem();
        base.Dispose();
    }

    protected static KrEconomyManager Economy => KrEconomyManager.Instance;

    protected static KrFinanceSheet Sheet => Profile.Data.CurrentSheet;

    protected static LoanPackage Loan(string id) => KrFinanceBank.Instance.GetLoanPackage(id)!;

    protected static KrHomebaseExtension GasStation => Profile.Data.GetExtensions(KrEVOStage.EVO1)[1];

    /// <summary>Lets game time pass, in frames of some seconds. Machines are told as the fleet does it.</summary>
    protected static void Play(float seconds)
    {
        const float Frame = 10;
        for (float passed = 0; passed < seconds; passed += Frame)
        {
            Clock.Scale = 1;
            foreach (KrMachine.MachineData machine in Fleet.AllMachineData)
                if (machine.machineExistence != KrMachineExistence.None) machine.UpdateStats(Frame);
            GameLoop.Frame(Frame);
            GameLoop.EndFrame();
            Profile.UpdateTimeTracking();
        }
    }

    protected static void BeginMission(string id)
    {
        KrMission mission = new SceneObject("mission").Add<KrMission>();
        mission.metaData.missionID = id;
        IdleManager.Add<KrMissionManager>();
        KrMissionManager.Instance.currentMission = mission;
    }

    /// <summary>The rows of a sheet in which anything was booked.</summary>
    protected static Dictionary<TransactionItem, int> Booked(KrFinanceSheet sheet) =>
        sheet.Transactions.Where(static row => row.Value != 0).ToDictionary(static row => row.TransactionItem, static row => row.Value);
}
