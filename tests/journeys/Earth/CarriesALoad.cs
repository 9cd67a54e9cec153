/*
 * Plays one truckload from filling to tipping and checks that soil is neither made nor lost on the
 * way. Play seats the player in the truck, notes the field's volume, has Fill pour soil from a
 * Silo into the bed, drives a stretch and then calls Tip. The bed's amount after filling is the
 * reference for both later checks, so Fill must be over before it is read. Show takes the pictures
 * and prints the figures beside them.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>
/// Soil falls into the bed of a dump truck until it is heaped. The truck drives off, tips it out by key, and leaves a heap.
/// </summary>
public sealed class CarriesALoad : Journey
{
    /// <summary>
    /// Area of one height texel. Volumes come as sums of heights, and this factor turns them into
    /// cubic metres.
    /// </summary>
    private const double Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    private static readonly Vector3 field = Yard.Middle + new Vector3(Yard.Field.West, 0, Yard.Field.South);

    private KrMachine truck = null!;
    private KrBulkCargoComponent bed = null!;

    /// <summary>Holds soil high above the ground.</summary>
    private sealed class Silo : IKrFillState
    {
        /// <summary>
        /// The share and the amount are one value: setting 0.25 stores 25 of the 100, and reading
        /// divides it back.
        /// </summary>
        public float FillState { get => (float)CurrentFillAmount / MaxFillAmount; set => CurrentFillAmount = value * MaxFillAmount; }

        public float MaxFillAmount => 100;

        public double CurrentFillAmount { get; set; } = 100;

        /// <summary>Of each grain.</summary>
        public float VertexVolume => 0.3f;

        public GroundType ContainedMaterial { get; set; } = GroundType.SOIL_CARGO;

        public bool ShowInHUD => false;

        public SceneObject SceneObject { get; } = new("Silo");
    }

    protected override void Play()
    {
        TakeTheSeat();
        truck = Scenes.FindAll<KrMachine>().First(static m => m.data.machineID == KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        KrMachineManager.Instance.SwitchMachineInstant(truck);
        truck.SetObject(field + new Vector3(16, 0.1f, 8), Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        Until(() => truck.IsStarted, "the truck runs");
        bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        Pass(1);
        // Taken before filling, so the last check compares the field with its state before any
        // soil was moved.
        double before = Earth();
        Fill();
        double load = bed.CurrentFillAmount;

        Press(KeyCode.W);
        Pass(4);
        Show("drives", new(7, 4, -7), new(0, 1.8f, 0));
        Release(KeyCode.W);
        // W is already up; S acts against the motion for a second, and the load is compared only
        // once the truck stands.
        Hold(KeyCode.S, 1);
        Until(() => truck.AbsCurrentSpeed < 0.05f, "the truck stands", 15);
        CheckNear((float)load, (float)bed.CurrentFillAmount, 0.01f, "the load after the drive");
        Tip(before, load);
    }

    private void Fill()
    {
        var silo = new Silo();
        // The point is in the bed's own space, five units above it, and the silo looks straight
        // down so that the grains drop in.
        silo.SceneObject.Transform.SetPose(bed.Transform.ToWorldPoint(new(0, 5, 1.8f)), Turn.Look(-Vector3.UnitY, Vector3.UnitZ));
        KrGrainEmitter grains = silo.SceneObject.Add<KrGrainEmitter>(g => g.box = new(0.8f, 2.5f, 0));
        KrUnloadComponent chute = silo.SceneObject.Add<KrUnloadComponent>(c =>
        {
            c.machine = truck;
            c.componentParticleSystem = grains;
        });
        // The chute is set up and given the silo as its source before unloading starts.
        chute.InitComponent();
        chute.SetFillStateProvider(silo);
        chute.Unload(true);
        Until(() => bed.FillState > 0.3f, "the bed is filled to a third", 30);
        Show("filled to a third", new(4, 6, -7), new(0, 2, -1.5f));
        Until(() => bed.FillState > 0.97f, "the bed is full", 60);
        grains.emits = false;
        // Grains already in the air need time to land; otherwise they would have left the silo
        // without being in the bed.
        Pass(2);
        Show("full", new(4, 6, -7), new(0, 2, -1.5f));
        // The silo counts real cubic metres, the bed its own units. With a Worth of 1.25, 20 in
        // the bed must match 25 gone from the silo.
        CheckNear(100 - (float)silo.CurrentFillAmount, (float)bed.CurrentFillAmount * Worth, 0.1f, "what came from the silo");
        silo.SceneObject.Destroy();
    }

    private void Tip(double before, double load)
    {
        Press(KeyCode.UpArrow);
        Until(() => !bed.locked, "the bed opens");
        Pass(2.5f);
        Show("tips", new(9, 3.5f, -8), new(0, 2, -3.5f));
        Until(() => bed.LockFlow || !bed.InUse, "the heap reaches the bed", 30);
        Release(KeyCode.UpArrow);
        // The heap has grown up to the edge: the rest falls out as the truck drives on.
        Press(KeyCode.W);
        Until(() => bed.FillState < 0.01f, "the bed is empty", 40);
        Release(KeyCode.W);
        Pass(3);
        Show("heap", new(10, 4, -16), new(0, 1.2f, -9));
        // What the field gained plus what is still in the bed must equal the load, both in real
        // cubic metres. The tolerance is a hundredth of the load: 0.2 for a load of 20.
        CheckNear((float)load * Worth, (float)(Earth() - before + bed.CurrentFillAmount * Worth), (float)load * 0.01f,
            "cubic metres that lie in the field");
    }

    private void Show(string name, Vector3 eye, Vector3 target)
    {
        // Eye and target are given in the machine's space, so the same numbers frame it wherever
        // it has driven.
        Transform main = truck.MainTransform!;
        Camera.Main!.Transform.Position = main.ToWorldPoint(eye);
        Camera.Main.Transform.LookAt(main.ToWorldPoint(target));
        Picture(name);
        Console.WriteLine($"{name}: {bed.CurrentFillAmount:0.00} m³ in the bed at {bed.TiltAngle:0}°, "
            + $"{Earth():0.00} m³ in the field, locked {bed.lockFlowByTerrainHeight} {bed.lockFlowByFillstate}");
    }

    /// <summary>Cubic metres that one of the bed's stands for, by the company's skills.</summary>
    private static float Worth => KrSkillSystem.SkillProperties.GetEarthCapacityFactor();

    private static double Earth() => KrTerrainManager.terrainGridIds.Sum(id => KrTerrainManager.terrainGrid[id]!.Volume) * Texel;
}
