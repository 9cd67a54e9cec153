/*
 * Reads the current machine and mission afresh at each access and puts them into words, so nothing
 * is kept between two reports. Its callers check KrAdministration.GameStarted first, and
 * DescribeGame leaves out a line whose text is empty.
 */
using System.Globalization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr;

/// <summary>What the game is doing now, in words for reports. Empty where there is nothing.</summary>
internal static class GameContext
{
    public static string Position
    {
        get
        {
            KrMachine? machine = KrMachineManager.CurrentMachine;
            if (!machine) return "";
            Vector3 place = machine!.Transform.Position;
            // The invariant culture keeps the decimal point: 12.34 becomes 12.3, where German
            // would give 12,3 and blur the commas between the coordinates.
            return string.Create(CultureInfo.InvariantCulture, $"({place.X:F1}, {place.Y:F1}, {place.Z:F1})");
        }
    }

    public static string Machine => KrMachineManager.CurrentMachine is { } machine ? machine.data.machineID.ToString() : "";

    public static string Mission => Running is { } mission ? mission.metaData.missionID : "";

    public static string Submission => ActivePart is { } part ? part.UID : "";

    public static string Conditions => ActivePart is { } part
        ? string.Join(", ", part.ActiveConditions.Where(static condition => condition).Select(static condition => condition.UID))
        : "";

    [AliveOrNull] private static KrMission? Running => KrMissionManager.CurrentMission;

    [AliveOrNull] private static KrSubmission? ActivePart => Running?.ActiveSubmission;
}
