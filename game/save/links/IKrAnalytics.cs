using Kr.MachineSystem;

namespace Kr.Persistence;

/// <summary>Counts for the makers of the game how it is played. Nothing is counted unless the player agrees.</summary>
public interface IKrAnalytics
{
    void LogLevelUp(int level, int gainedSkillPoints, float timePlayed) { }

    void LogParagonLevelUp(int level, float timePlayed) { }

    void LogEcoCycleEnd(KrEVOStage unlockedEvoStage, float monthlyCharges, float currentAccountBalance) { }

    void LogPlayerBankrupt(float bankruptCounter) { }

    void LogSkillAcquired(string skillId, int skillCount, int costs) { }

    void LogLoanTaken(LoanPackage loan) { }

    void LogVehicleMoved(string vehicleId, float distanceInKM) { }

    void SetUserProperty(string name, int value) { }
}
