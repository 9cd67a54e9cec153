using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// Wherever something stands between, whoever drives a machine sees it: before a house, below each chute, at a traffic light, in the yard
/// beside the office, before a parked machine. What counts is the picture.
/// </summary>
public sealed class SeesItsMachine : Journey
{
    private const string Street = "EVO3_HighRise_001", Field = "EVO1_Heath_001", Plant = "GravelPlantEVO1", Home = "HomebaseEVO1";

    /// <summary>Of what a machine shows in the open, so much has to be seen: a low wall may hide its wheels.</summary>
    private const float Enough = 0.7f;

    /// <summary>Where a machine stands, and what is put so many metres behind its middle.</summary>
    private sealed record Stand(KrMachine.MachineID Machine, Func<(Vector3 Place, float Heading)> Find, float Cabin = 0, float Loader = 0,
        float LoadedTruck = 0, float OldTree = 0, float Shell = 0);

    private static readonly Dictionary<string, Stand> stands = new()
    {
        ["HouseBehindARig"] = new(KrMachine.MachineID.BR_ZE28_RotaryDrill, static () => From(Street, 0, -35)),
        ["HouseBehindACrane"] = new(KrMachine.MachineID.BR_M60_MobileCrane, static () => From(Street, 0, -35)),
        ["CabinBehindALoader"] = new(KrMachine.MachineID.Ostrin_W50_WheelLoader, static () => From(Field, 0, 0), Cabin: 7),
        ["LoaderBehindAnExcavator"] = new(KrMachine.MachineID.Kobbin_E05_CompactExcavator, static () => From(Field, 0, 0), Loader: 4.5f),
        ["LoadedTruckBehindAnExcavator"] = new(
            KrMachine.MachineID.Dunmar_E34_Excavator, static () => From(Field, 0, 0), LoadedTruck: 9),
        ["OldTreeBehindATruck"] = new(KrMachine.MachineID.Ostrin_T66_FlatbedTruck, static () => From(Field, 0, 0), OldTree: 8),
        ["ShellBehindATruck"] = new(KrMachine.MachineID.Ostrin_T66_FlatbedTruck, static () => From(Field, 0, 0), Shell: 18),
        ["BelowSoil"] = new(KrMachine.MachineID.CV_K88_Dumper, static () => Below("SOIL")),
        ["BelowGravel"] = new(KrMachine.MachineID.CV_K88_Dumper, static () => Below("GRAVEL")),
        ["BelowSand"] = new(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, static () => Below("SAND")),
        ["BelowConcrete"] = new(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, static () => Below("CONCRETE")),
        ["BelowAsphalt"] = new(KrMachine.MachineID.CV_K88_Dumper, static () => Below("ASPHALT")),
        ["PastTheChute"] = new(KrMachine.MachineID.CV_K88_Dumper, static () => Below("SAND", tooFar: 14)),
        ["InTheYard"] = new(
            KrMachine.MachineID.Ostrin_W50_WheelLoader, static () => (new(-682, Layout.Shared[Home].Level + 0.1f, -548), 180)),
        ["PastATrafficLight"] = new(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, PastATrafficLight),
        ["InANarrowStreet"] = new(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, AcrossALane),
    };

    public override IEnumerable<string> Cases => stands.Keys;

    public override bool IsLong => Case != "InTheYard";

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeatInOpenCountry();
        Stand stand = stands[Case];
        (Vector3 place, float heading) = stand.Find();
        if (!KrMachineManager.Instance.GetMachine(stand.Machine)) Spawn(stand.Machine, place, heading);
        Step();
        KrMachine machine = SitIn(stand.Machine);
        machine.SetObject(place, Turn.Euler(0, heading, 0), SetObjectParams.ResetStore, ResetObjectType.ResetDrive);
        Vector3 back = Vector3.Transform(-Vector3.UnitZ, Turn.Euler(0, heading, 0));
        if (stand.Cabin > 0)
            Stock.Get("Cabin").Look.Put(new SceneObject("Cabin"), place + back * stand.Cabin - 0.2f * Vector3.UnitY, heading);
        if (stand.Loader > 0) Spawn(KrMachine.MachineID.Ostrin_W50_WheelLoader, place + back * stand.Loader, heading + 90);
        if (stand.LoadedTruck > 0)
            Spawn(KrMachine.MachineID.CV_K88_Dumper, place + back * stand.LoadedTruck, heading + 90)
                .GetInChildren<KrBulkCargoComponent>()!.FillState = 0.8f;
        if (stand.OldTree > 0)
            Resources.Create("MissionProps/EVOIII_Residential_50x25_01/Old lime", place + back * stand.OldTree,
                Turn.Euler(0, heading + 90, 0));
        if (stand.Shell > 0)
            Resources.Create("SubmissionFinalStates/EVOIII_HighRise_50x50_01/Submission0", place + back * stand.Shell,
                Turn.Euler(0, heading, 0));
        Pass(6);
        Picture("");
        float seen = ShareSeen(machine);
        Console.WriteLine($"{Case}: {seen:0%} of the machine is seen");
        Check(seen > Enough, $"the machine is seen, not {seen:0%} of it");
        Check(Camera.Main!.Transform.Forward.Y > -0.5f, "the view doesn't tip to a bird's");
    }

    private static (Vector3 Place, float Heading) From(string parcel, float right, float deep) =>
        (Layout.Shared[parcel].FromMiddle(right, deep, 0.3f), Layout.Shared[parcel].Turn);

    /// <param name="tooFar">Metres by which the driver has missed the mouth.</param>
    private static (Vector3 Place, float Heading) Below(string label, float tooFar = 1)
    {
        Parcel plant = Layout.Shared[Plant];
        Vector3 mouth = AllPlaces.Get(Plant).Chutes.First(chute => chute.Label == label).Mouth;
        return (plant.At(mouth.X, mouth.Z + tooFar).At(plant.Level + 0.3f), plant.Turn);
    }

    /// <summary>It hangs over the road, between the truck and its driver's view.</summary>
    private static (Vector3 Place, float Heading) PastATrafficLight()
    {
        const float Past = 6, Lane = 1.8f;
        var near = new Vector2(-568, 610);
        Thing light = Layout.Shared.Lots.Things.Lists(Oblong.Round(near, 100)).SelectMany(static things => things)
            .Where(static thing => thing.Item.Name == "TrafficLightArm").MinBy(thing => Vector2.Distance(thing.At.OnMap(), near));
        var (road, foot) = Layout.Shared.Network.Nearest(light.At.OnMap());
        Vector2 ahead = road.Line.Ahead(foot.Along);
        int side = MathF.Sign(Vector2.Dot(light.At.OnMap() - foot.At, Line.Right(ahead)));
        return (road.PlaceAt(foot.Along + side * Past, side * Lane, 0.1f), HeadingOf(ahead * side));
    }

    /// <summary>With the tail to a house.</summary>
    private static (Vector3 Place, float Heading) AcrossALane()
    {
        const float Along = 60, ToTail = 5.5f;
        Roadway road = Layout.Shared.Network.Roads.First(static road => road.Name == "Church Lane");
        Vector2 right = Line.Right(road.Line.Ahead(Along));
        return (road.PlaceAt(Along, ToTail - 6.5f, 0.1f), HeadingOf(-right));
    }

    private static float HeadingOf(Vector2 way) => float.RadiansToDegrees(MathF.Atan2(way.X, way.Y));
}
