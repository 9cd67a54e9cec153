using Kr.Mission;
using Choice = Kr.Mission.KrConditionTransportObject.MachineChoice;

namespace Kr.Content.Missions;

// Steps in which one machine carries another.
internal static partial class Steps
{
    private const float MINUTES_TO_RIDE_UP = 2.5f, MINUTES_TO_RIDE_DOWN = 1.5f;

    /// <summary>Get into whatever can do a job, or pulls it.</summary>
    public static Step Seat(KrMachineCategory job, KrMachineCategoryRank rank, float minutes = 1) =>
        Step.Of<KrConditionCurrentMachine>("Seat", minutes, condition =>
        {
            condition.selectionType = KrMissionMachineSelection.MachineCategory;
            condition.category = job;
            condition.rank = rank;
        });

    /// <summary>Drive a machine onto a low loader and secure it there.</summary>
    /// <param name="rank">Of the low loader.</param>
    public static Step Embark(KrMachine.MachineID machine, KrMachineCategoryRank rank, float minutes = MINUTES_TO_RIDE_UP) =>
        Carry("Embark", machine, rank, KrConditionTransportObject.Direction.Load, minutes);

    /// <summary>Free it and drive it down.</summary>
    public static Step Disembark(KrMachine.MachineID machine, KrMachineCategoryRank rank, float minutes = MINUTES_TO_RIDE_DOWN) =>
        Carry("Disembark", machine, rank, KrConditionTransportObject.Direction.Unload, minutes);

    private static Step Carry(string name, KrMachine.MachineID machine, KrMachineCategoryRank rank,
        KrConditionTransportObject.Direction direction, float minutes) =>
        Step.Of<KrConditionTransportObject>(name, minutes, condition =>
        {
            condition.direction = direction;
            condition.transporter = LowLoader(rank);
            condition.machineToLoad = new Choice { selectionType = KrMissionMachineSelection.MachineID, machineID = machine };
        });

    private static Choice LowLoader(KrMachineCategoryRank rank) => new()
    {
        selectionType = KrMissionMachineSelection.MachineCategory, category = KrMachineCategory.TransportVehicle, rank = rank,
    };
}
