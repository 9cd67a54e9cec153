using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The steps of which missions are made. Each kind is written once, here.</summary>
internal static partial class Steps
{
    private const float MINUTES_OF_A_HINT = 0.3f, MINUTES_OF_A_DRIVE = 0.7f;

    /// <summary>The name of what stands in the place of a task that was taken out.</summary>
    public const string GONE = "Gone";

    /// <summary>How tasks name the mission's own site, among the locations of the map.</summary>
    private const string SITE = "mission";

    /// <summary>Half the width of a gate, in metres.</summary>
    private const float GATE = 5;

    /// <summary>The mission does something, and goes on when it is done.</summary>
    public static Step Happens(params Act[] acts) => Step.Of<KrConditionGroup>("Scene", 0, static _ => { }).Opens(acts);

    /// <summary>Nothing happens here any more. Saved games know the tasks behind it by number: see <see cref="Step.Numbered"/>.</summary>
    public static Step Gone() => Step.Of<KrConditionGroup>(GONE, 0, static _ => { });

    /// <summary>
    /// Time passes behind a black screen, in which the crew does what would be more of the same. Machines that it sends away come back when
    /// all is done.
    /// </summary>
    public static Step Crew(params Act[] acts) =>
        Meanwhile([.. acts, .. acts.Contains(Acts.SendAway()) ? (Act[])[Acts.CallBack()] : []]);

    /// <summary>The same, but machines that are sent away stay there.</summary>
    public static Step Meanwhile(params Act[] acts) => Happens([Acts.Black(), .. acts, Acts.Pause()]);

    /// <inheritdoc cref="Step.Guide"/>
    public static Step Guide(params Step[] hints) => Step.Guide(hints);

    /// <summary>Get into this machine.</summary>
    public static Step Seat(KrMachine.MachineID machine) => Step.Of<KrConditionCurrentMachine>("Seat", MINUTES_OF_A_HINT, condition =>
    {
        condition.machineID = machine;
        condition.showIndicator = true;
        condition.setTriggeredMachine = true;
    });

    /// <summary>Drive to a location of the map, with whatever machine. Whoever skips the way is there.</summary>
    /// <param name="toGet">Whoever has this machine already has no need to go there.</param>
    public static Step Go(string location, float minutes = MINUTES_OF_A_DRIVE,
        KrMachine.MachineID toGet = KrMachine.MachineID.Undefined) =>
        Step.Of<KrConditionMachineTrigger>("Go", minutes, condition =>
        {
            condition.locationID = location;
            condition.machineToGet = toGet;
            condition.showIndicator = true;
            if (toGet == KrMachine.MachineID.Undefined // MissionCheck reports a place that there isn't
                && World.Layout.Shared.Parcels.Find(yard => yard.Plan.Id == location) is { } place)
                condition.fulfillPosition = new(place.FromMiddle(right: 0), Quaternion.Identity);
        });

    /// <summary>Drive through a marked gate. East and north as on the map.</summary>
    public static Step Go(float east, float north, float minutes = MINUTES_OF_A_DRIVE) => Go(Ground(east, north), minutes);

    private static Vector3 Ground(float east, float north) => World.Layout.Shared.Ground.On(new(east, north));

    public static Step Go(Vector3 gate, float minutes = MINUTES_OF_A_DRIVE) =>
        Step.Of<KrConditionMachineTrigger>("Gate", minutes, condition =>
        {
            condition.areaType = KrMissionAreaType.Area;
            condition.useWorldPosition = true;
            condition.showIndicator = true;
            condition.showMarkers = false;
            condition.markerPoints = [Corner(-GATE, -GATE), Corner(-GATE, GATE), Corner(GATE, GATE), Corner(GATE, -GATE)];

            Vector3 Corner(float x, float z) => gate + new Vector3(x, 0, z);
        });

    public static Step Wait(int seconds) => Step.Of<KrConditionWaitForSeconds>("Wait", 0, condition => condition.seconds = seconds);

    /// <summary>Only the makers of the game can go on.</summary>
    public static Step Debug() => Step.Of<KrConditionDebug>("Debug", 0, static _ => { });
}
