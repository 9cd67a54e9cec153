/*
 * Gives game code one place to report events such as purchases, missions and loans. Each method
 * has an empty body, so an implementation writes only those it counts, and the rest do nothing.
 * None returns a value, so a caller can't learn whether anything was counted.
 */
using Kr.MachineSystem;

namespace Kr.Persistence;

/// <summary>Counts for the makers of the game how it is played. Nothing is counted unless the player agrees.</summary>
public interface IKrAnalytics
{
    /// <summary>
    /// A class that doesn't define a method itself offers the empty one only through the interface
    /// type, not through its own.
    /// </summary>
    void LogLevelUp(int level, int gainedSkillPoints, float timePlayed) { }

    void LogParagonLevelUp(int level, float timePlayed) { }

    void LogEcoCycleEnd(KrEVOStage unlockedEvoStage, float monthlyCharges, float currentAccountBalance) { }

    void LogPlayerBankrupt(float bankruptCounter) { }

    void LogSkillAcquired(string skillId, int skillCount, int costs) { }

    void LogLoanTaken(LoanPackage loan) { }

    /// <summary>
    /// Distances are passed in kilometres: 1500 metres are 1.5.
    /// </summary>
    void LogVehicleMoved(string vehicleId, float distanceInKM) { }

    void LogMoneySpent(KrAnalytics.MoneySpentCategory category, float amount) { }

    void LogVehiclePurchase(string vehicleId, float costs, float timePlayed, int count) { }

    void LogVehicleSold(string vehicleId, float revenue, float timeOwned) { }

    void LogVehicleRent(string vehicleId, float timePlayed, int count) { }

    void LogVehicleReturned(string vehicleId, float costs, float timeRented) { }

    void LogVehicleStored(string vehicleId) { }

    void LogVehicleRetrieved(string vehicleId) { }

    void LogVehicleReset(string vehicleId) { }

    /// <summary>Seconds of the closed month in which a machine was driven.</summary>
    void LogVehicleActive(string vehicleId, float time) { }

    void LogVehicleIdle(string vehicleId, float time) { }

    /// <summary>
    /// Differs from the other LogVehicleStored only by the time argument; leaving it out compiles
    /// and reports to the other method instead.
    /// </summary>
    void LogVehicleStored(string vehicleId, float time) { }

    void SetUserProperty(string name, int value) { }

    void LogMissionStart(string missionId) { }

    void LogMissionEnd(string missionId, KrAnalytics.CompletionStatus status, float missionTime) { }

    void LogSubmissionStart(string missionId, string index, string uid) { }

    void LogSubmissionEnd(string missionId, string index, string uid, KrAnalytics.CompletionStatus completion, float reward, float time) { }

    void LogSubmissionRestart(string missionId, string index, string uid, float time) { }

    void LogRoadRefurbished(float distanceInKM) { }

    void LogUsedMaterials(float count) { }
}
