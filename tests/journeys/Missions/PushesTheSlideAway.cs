using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// A company without an excavator clears the road through the gorge with its bulldozer. It gets to push several loads, and what it is to
/// push is seen from behind it.
/// </summary>
public sealed class PushesTheSlideAway : MissionJourney
{
    /// <summary>Metres to either side of the road's middle at which the blade goes in by turns.</summary>
    private static readonly float[] lanes = [0, 2.2f, -2.2f];

    private const int MostLoads = 25;

    public override bool IsLong => true;

    protected override void Play()
    {
        string[] before = [.. FirstFour, "EVOI_Event_50x25_01", "EVOI_Residential_25x25_01"];
        BeginAfter(level: 5, before, "EVOI_Gatekeeper_50x50_01", () => GiveMachines(TREVA_Z20_Dozer));
        HearOut("1 note");
        ChangeTo(TREVA_Z20_Dozer, "Z20");
        SendToSite();
        See("2 slide");
        int loads = PushAway("3 slide", from: -19, to: -6, middle: 0);
        Check(loads >= 3, $"the player pushes more than {loads} loads");
        HearOut("4 yellow");
        See("5 van");
        PushAway("6 van", from: -5, to: 8, middle: -0.4f);
        HearOut("7 found");
        See("8 stands aside");
        SkipPart(static () => IsAt("EVOI_Gatekeeper_50x50_01", 1), "the van's way off the road");
        HearOut("9 level");
        See("10 bumps");
        PushAll<KrConditionFlatten>();
        Mission!.AbortMission(isReturnToHomescreen: false, null);
    }

    /// <returns>How many loads it took.</returns>
    private int PushAway(string name, float from, float to, float middle)
    {
        var road = new SceneObject("Road");
        road.Transform.SetPose(OnSite(0, middle), Mission!.Transform.Rotation * Turn.Euler(0, 90, 0));
        KrMachine dozer = KrMachineManager.CurrentMachine!;
        var driver = new LaneDriver(dozer, Step, road.Transform);
        KrFlattenComponent blade = dozer.GetInChildren<KrFlattenComponent>()!;
        int loads = 0;
        for (; Task<KrConditionDigging>(); loads++)
        {
            Check(loads < MostLoads, $"{MostLoads} loads are enough, not for {Task<KrConditionDigging>()!.Progress:0.00}");
            float aside = lanes[loads % lanes.Length];
            driver.Go(from, aside, IsToBeDone, 30);
            while (blade.Height > 0 && IsToBeDone()) Hold(KeyCode.DownArrow, 0.1f);
            driver.Go((from + to) / 2, aside, IsToBeDone, 20);
            if (loads == 0) See(name + " pushed");
            driver.Go(to, aside, IsToBeDone, 20);
            Console.WriteLine($"{name}, load {loads + 1}: {ProgressOf<KrConditionDigging>():0.00}, "
                + $"{blade.Carried:0.0} m³, {driver.At:0.0} m, {Clock.Now:0} s");
        }
        road.Destroy();
        return loads;
    }

    private static bool IsToBeDone() => Task<KrConditionDigging>();
}
