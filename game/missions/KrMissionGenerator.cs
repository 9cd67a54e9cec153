using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>Chooses the missions on offer.</summary>
public static partial class KrMissionGenerator
{
    private static float nextGenerationIn = 600;

    /// <summary>Seconds until new missions are offered.</summary>
    public static float NextGenerationIn { get => nextGenerationIn; set => nextGenerationIn = value; }

    public static string NextGenerationFormated => "";

    public static void UpdateGenerator() { }

    public static void GenerateMissions() { }

    /// <summary>Offers tutorials for the machines that the player has now.</summary>
    public static void UpdateAvailableTutorials() { }

    public static List<KrMachine.MachineID> GetMachines(bool includeRented) => [];

    /// <summary>What the player's machines can do.</summary>
    public static List<KrMachine.MachineData.FunctionCategory> GetMachineFunctions(bool includeRented, bool incluedStored) => [];

    public static int GetCurrentPurchasedMachineCount() => 0;
}
