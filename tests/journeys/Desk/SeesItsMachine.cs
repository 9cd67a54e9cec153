using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>With a house, a cabin, the bins of a gravel plant or a parked machine behind it, whoever drives a machine sees it.</summary>
public sealed class SeesItsMachine : Journey
{
    private const string Street = "EVO3_HighRise_001", Field = "EVO1_Heath_001", Plant = "GravelPlantEVO1";

    /// <summary>A cabin right behind a machine may hide its lowest parts.</summary>
    private const float Enough = 0.7f;

    /// <summary>What stands behind the machine: so many metres from its middle.</summary>
    private sealed record Stand(KrMachine.MachineID Machine, string Parcel, Vector2 At, float Cabin = 0, float Loader = 0);

    private static readonly Dictionary<string, Stand> stands = new()
    {
        ["HouseBehindARig"] = new(KrMachine.MachineID.BR_ZE28_RotaryDrill, Street, new(0, -35)),
        ["HouseBehindACrane"] = new(KrMachine.MachineID.BR_M60_MobileCrane, Street, new(0, -35)),
        ["BinsBehindALorry"] = new(KrMachine.MachineID.CV_K88_Dumper, Plant, default),
        ["CabinBehindALoader"] = new(KrMachine.MachineID.Ostrin_W50_WheelLoader, Field, default, Cabin: 7),
        ["LoaderBehindAnExcavator"] = new(KrMachine.MachineID.Kobbin_E05_CompactExcavator, Field, default, Loader: 8),
    };

    public override IEnumerable<string> Cases => stands.Keys;

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        Stand stand = stands[Case];
        Parcel parcel = Layout.Shared[stand.Parcel];
        Vector3 place = stand.Parcel == Plant ? PastTheChute(parcel) : parcel.FromMiddle(stand.At.X, stand.At.Y, 0.3f);
        Quaternion turn = Turn.Euler(0, parcel.Turn, 0);
        if (!KrMachineManager.Instance.GetMachine(stand.Machine)) Spawn(stand.Machine, place);
        Step();
        KrMachine machine = SitIn(stand.Machine);
        machine.SetObject(place, turn, SetObjectParams.ResetStore, ResetObjectType.ResetDrive);
        if (stand.Cabin > 0) Stock.Get("Cabin").Look.Put(new SceneObject("Cabin"), Behind(stand.Cabin) - 0.2f * Vector3.UnitY, parcel.Turn);
        if (stand.Loader > 0) Spawn(KrMachine.MachineID.Ostrin_W50_WheelLoader, Behind(stand.Loader), parcel.Turn + 90);
        Pass(5);
        Picture("");
        float seen = ShareSeen(machine);
        Check(seen > Enough, $"the machine is seen, not {seen:0%} of it");

        Vector3 Behind(float metres) => place - Vector3.Transform(Vector3.UnitZ * metres, turn);
    }

    /// <summary>Where a lorry stands that has driven too far.</summary>
    private static Vector3 PastTheChute(Parcel plant)
    {
        const float TooFar = 14;
        Vector3 mouth = AllPlaces.Get(Plant).Chutes.First().Mouth;
        return plant.At(mouth.X, mouth.Z + TooFar).At(plant.Level + 0.3f);
    }

    /// <summary>Of places all over the machine, how many the ground doesn't hide.</summary>
    private static float ShareSeen(KrMachine machine)
    {
        const int Steps = 3;
        BoxCollider box = machine.machineTrigger!;
        int seen = 0;
        for (int i = 0; i < Steps * Steps * Steps; i++)
        {
            var share = new Vector3(i % Steps, i / Steps % Steps, i / (Steps * Steps)) / (Steps - 1) - new Vector3(0.5f);
            share.Y *= 0.6f; // the lowest places are wheels
            if (!IsHidden(box.Transform.ToWorldPoint(box.Center + share * box.Size))) seen++;
        }
        return (float)seen / (Steps * Steps * Steps);
    }

    /// <summary>Houses and other machines are not drawn there, as the picture shows.</summary>
    private static bool IsHidden(Vector3 place) =>
        Physics.Linecast(Camera.Main!.Transform.Position, place, out _, KrLayerManager.Mask(KrLayer.DigableGround), TriggerQuery.Ignore);
}
