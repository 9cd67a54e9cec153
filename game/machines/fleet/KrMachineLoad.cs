using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>The loose material in a machine that the player gives up: it is sold with it, and he is told for how much.</summary>
internal static class KrMachineLoad
{
    /// <summary>What a mission has put in isn't the player's, and what a lesson's machine holds belongs to the lesson.</summary>
    public static int ValueOf(KrMachine machine)
    {
        KrMission? mission = KrMissionManager.CurrentMission;
        if (mission && mission.metaData.IsTutorialOf(machine.data.machineID)) return 0;
        float own = mission ? mission.Gifts.ShareOfPlayer(machine) : 1;
        return KrMoney.Round(own * Holders(machine).Sum(static holder =>
            KrEconomyManager.Instance.GetLoadValue(VolumeOf(holder), holder.ContainedMaterial)));
    }

    /// <summary>What the player gets when the machine goes. The load of a lent one goes with it.</summary>
    public static int ValueOf(KrMachine.MachineData machine) =>
        machine.machineInstance && machine.machineExistence is KrMachineExistence.Rented or KrMachineExistence.Purchased
            ? ValueOf(machine.machineInstance!) : 0;

    /// <summary>A line for the question whether the machine may go; nothing when it is empty.</summary>
    public static string TellValue(KrMachine.MachineData machine) => ValueOf(machine) is > 0 and var sum
        ? "\n" + KrText.machine_loadSold.Translate(MoneyText.Earned(sum)) : "";

    public static float VolumeOf(KrMachine machine) => Holders(machine).Sum(VolumeOf);

    /// <summary>Cubic metres as they are paid. A bed counts in units that are worth as much as the skills say.</summary>
    private static float VolumeOf(IKrFillState holder) => holder.FillState * holder.MaxFillAmount
        * (holder is KrBulkCargoComponent ? KrSkillSystem.SkillProperties.GetEarthCapacityFactor() : 1);

    private static IEnumerable<IKrFillState> Holders(KrMachine machine) =>
        machine.fillStateProvider.Where(static holder => holder is KrBulkCargoComponent or KrConcreteGathererComponent);
}
