using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// In a narrow street as on an open field, whoever lifts with a mobile crane sees its hook from the view that he begins with, wherever the
/// boom points.
/// </summary>
public sealed class SeesItsHook : Journey
{
    /// <summary>Metres from the crane to the hook, and from the ground.</summary>
    private const float Reach = 11, OverGround = 2.5f;

    private const int Directions = 8;

    /// <summary>From the middle of the hospital's site to a place on its roof, and how high the hook hangs there.</summary>
    private static readonly Vector3 roof = new(4, 31, 16);

    /// <summary>A site, the crane's place from its middle, and its heading.</summary>
    private static readonly Dictionary<string, (KrMachine.MachineID Crane, string Site, Vector2 At, float Heading)> stands = new()
    {
        ["InRopewalk"] = (KrMachine.MachineID.BR_M60_MobileCrane, "EVO2_Roadworks_008", new(-16.3f, 1.3f), 90),
        ["BeforeTheHospital"] = (KrMachine.MachineID.BR_M300_MobileCrane, "EVO3_Rooftop_001", new(3, -2), 0),
        ["OnAField"] = (KrMachine.MachineID.BR_M60_MobileCrane, "EVO1_Heath_001", new(0, 0), 0),
    };

    private KrMachine crane = null!;
    private Transform hook = null!;

    public override IEnumerable<string> Cases => stands.Keys;

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        TakeTheSeat();
        HearTheFirstMission();
        var (id, site, at, heading) = stands[Case];
        Parcel parcel = Layout.Shared[site];
        crane = Spawn(id, parcel.FromMiddle(at.X, at.Y, 0.1f), parcel.Turn + heading);
        hook = crane.GetInChildren<KrHookComponent>()!.Transform;
        KrMachineManager.Instance.SwitchMachineInstant(crane);
        Until(() => crane.IsStarted && !KrAdministration.GameLoading, "the engine runs", LoadingTime);
        Pass(2);
        Tap(KeyCode.Tab);
        Until(() => crane.currentMachineState == KrMachineState.Function1 && crane.isStabilized, "the crane stands on its legs", 40);
        new MobileCraneDriver(crane, Step).Unfold();
        for (float way = 0; way < 360; way += 360f / Directions)
        {
            Vector3 place = crane.GetPosition() + Vector3.Transform(new Vector3(0, OverGround, Reach), Turn.Euler(0, way, 0));
            bool isFree = !Physics.CheckSphere(place, OverGround - 0.5f, KrLayerManager.Mask(KrLayer.Default), TriggerQuery.Ignore);
            if (isFree) Lift(place, $"at {way:0}");
        }
        if (id == KrMachine.MachineID.BR_M300_MobileCrane)
        {
            Lift(crane.GetPosition() + new Vector3(0, OverGround, Reach), "before the roof"); // else the boom would draw it through a house
            Lift(parcel.FromMiddle(roof.X, roof.Z, roof.Y), "over the roof");
        }
    }

    private void Lift(Vector3 place, string name)
    {
        var driver = new MobileCraneDriver(crane, Step) { Highest = place.Y - crane.GetPosition().Y + 4 };
        if (hook.Position.Y < place.Y) driver.Hoist(place.Y + 1);
        driver.GoOver(place);
        driver.Hoist(place.Y);
        Pass(2);
        Picture(name);
        Vector3 seen = Camera.Main!.WorldToView(hook.Position);
        Check(seen is { X: > 0.1f and < 0.9f, Y: > 0.1f and < 0.9f }, $"the hook {name} is in the picture ({seen})");
        bool isBehindPart = Physics.Linecast(Camera.Main.Transform.Position, hook.Position, out RayHit hit, KrLayerManager.MachineLayers,
            TriggerQuery.Ignore) && hit.Collider.Body && hit.Collider.Body!.Object.Name.StartsWith("Boom", StringComparison.Ordinal);
        Check(!isBehindPart, $"the boom does not hide the hook {name}");
    }
}
