/*
 * Poses machines on the yard and photographs them in five scenes, played in one fixed order: the
 * empty-handed overview, the crane, the tractor with its trailer, then the excavator digging and
 * loading. Put moves machines that are already in the scene, and Show sets the hour and the
 * camera. Machines stay where a scene leaves them, so later pictures build on earlier steps.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// A day of the company in the best quality: the pictures for docs/.
/// </summary>
public sealed class TakesPostcards : Journey, IKeepsPictures
{
    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize => (1920, 1080);

    /// <summary>
    /// The picture's name becomes the file's name, so each call of Show needs a name of its own:
    /// "lifts" goes to docs/pictures/lifts.jpg.
    /// </summary>
    public KeptPicture PlaceOf(string picture) => new($"docs/pictures/{picture}.jpg", Width: 1600, Quality: 86);

    protected override void Play()
    {
        TakeTheSeat();
        PictureSettings.Apply(QualityOr(PictureLevel.Showcase));
        KrQualitySettings.FogMultiplier = 1;
        KrCargoManager.hookIndicatorMeshClear = null;
        Show("yard", 0.36f, new(22, 4.6f, -14), new(-8, 1.5f, 10));
        Lift();
        Haul();
        Work();
    }

    private void Lift()
    {
        KrMachine crane = Put(KrMachine.MachineID.BR_M60_MobileCrane, new(8, 0.1f, -12), 165);
        SitIn(crane.data.machineID);
        Pass(1);
        crane.CycleThroughMachineStates();
        // The boom moves only after the crane reports that it is stabilized.
        Until(() => crane.isStabilized, "the crane stands on its legs", 20);
        foreach (KrMovementComponent part in crane.machineComponents.OfType<KrMovementComponent>())
            if (part.Name is "Boom" or "BoomSection1") part.MoveToState(part.Name == "Boom" ? 0.8f : 0.5f);
        Pass(25);
        Show("lifts", 0.3f, new(27, 1.7f, -4), new(8, 8.5f, -11));
    }

    private void Haul()
    {
        // Heading -90 faces both along -X, so the trailer at 55.7 stands 4.3 behind the tractor at
        // 51.4, ready to be coupled.
        Put(KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe, new(55.7f, 0.1f, -41.6f), -90);
        KrMachine tractor = Put(KrMachine.MachineID.DROVIK_VX_Tractor, new(51.4f, 0.1f, -41.6f), -90);
        SitIn(tractor.data.machineID);
        Pass(1);
        tractor.GetInChildren<KrMachineCouplingActive>()!.ToggleMachineConnection();
        Hold(KeyCode.W, 3);
        // Measured after the drive, so that the camera follows wherever the tractor has come to;
        // the middle is taken off because Show adds it again.
        Vector3 place = tractor.GetPosition() - Yard.Middle;
        Show("hauls", 0.62f, place + new Vector3(-10, 1.3f, -5), place + new Vector3(2, 1.9f, 0));
    }

    private void Work()
    {
        // Relative to the yard's middle, as Put and Show expect.
        Vector3 corner = new(Yard.Field.West, 0.1f, Yard.Field.South);
        KrMachine excavator = Put(KrMachine.MachineID.Ostrin_E49_Excavator, corner + new Vector3(25, 0, 17), 0);
        KrMachine truck = Put(KrMachine.MachineID.Velk_A40_ArticulatedTruck, corner + new Vector3(16.5f, 0, 14), 180);
        Put(KrMachine.MachineID.Ostrin_Z80_Dozer, corner + new Vector3(36, 0, 34), -70);
        Put(KrMachine.MachineID.Ostrin_W50_WheelLoader, corner + new Vector3(8, 0, 33), 20);
        SitIn(excavator.data.machineID);
        Pass(1);
        excavator.SetMachineState(KrMachineState.Function1);
        var driver = new ExcavatorDriver(excavator, Step);
        // Five shallow digs at -24, -12, 0, 12 and 24 degrees, then four deeper ones at -18, -6, 6
        // and 18, between the first.
        for (float turn = -24; turn <= 24; turn += 12) Dig(driver, turn, 0.3f);
        for (float turn = -18; turn <= 18; turn += 12) Dig(driver, turn, 1);
        driver.Swing(0);
        driver.Reach(7.6f, 0.6f, -85);
        Show("digs", 0.42f, corner + new Vector3(33, 2.2f, 29), corner + new Vector3(24, 1.7f, 19));

        driver.Reach(6.4f, 0.3f, -110);
        driver.Reach(5.6f, 1, -165);
        driver.Reach(6, 4.6f, -165);
        // Swings only once the filled bucket has been raised to 4.6.
        driver.Swing(-84);
        driver.Reach(7.6f, 4.9f, -150);
        // This flips the lights, so it counts on both being off until now.
        foreach (KrMachine machine in new[] { excavator, truck }) machine.LightsWrapper!.ToggleHeadLights();
        Show("loads", 0.765f, corner + new Vector3(28, 1.9f, 4), corner + new Vector3(16, 2.9f, 17));
    }

    /// <summary>
    /// Throws if no machine of this id is in the scene, for it spawns none.
    /// </summary>
    private static KrMachine Put(KrMachine.MachineID id, Vector3 at, float heading)
    {
        KrMachine machine = Scenes.FindAll<KrMachine>().First(m => m.data.machineID == id);
        machine.SetObject(Yard.Middle + at, Turn.Euler(0, heading, 0), SetObjectParams.None, ResetObjectType.SetPosition);
        return machine;
    }

    /// <summary>Takes a bucket of soil out of the ground before it, and lays it down to its right.</summary>
    private static void Dig(ExcavatorDriver driver, float turn, float depth)
    {
        driver.Swing(turn);
        // Depth lowers the four strokes alike: with 1 they go through 1.5, 0.3, 0 and 0.3. The
        // lift to 4 ignores it, so the bucket is equally high before each swing aside.
        driver.Reach(8.5f, 2.5f - depth, -85);
        driver.Reach(8.2f, 1.3f - depth, -85);
        driver.Reach(6.4f, 1 - depth, -110);
        driver.Reach(5.6f, 1.3f - depth, -165);
        driver.Reach(6, 4, -165);
        driver.Swing(95);
        driver.Reach(7.5f, 3.5f, -20, 4);
    }

    /// <summary>A picture of the world alone; both places are relative to the yard's middle.</summary>
    private void Show(string name, float hour, Vector3 eye, Vector3 target)
    {
        KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
        Pass(0.5f);
        // Placed after time has passed, with the position first, since LookAt turns the camera
        // from where it stands.
        Camera.Main!.Transform.Position = Yard.Middle + eye;
        Camera.Main.Transform.LookAt(Yard.Middle + target);
        PictureWithoutDisplay(name);
    }
}
