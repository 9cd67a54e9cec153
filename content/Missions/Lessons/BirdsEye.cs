/*
 * Has the player lift a full bucket with a stationary crane and empty it over a slab between four
 * walls. The single part runs in order: the ground is tidied, walls and bucket are put down, the
 * chosen crane is lent, and then come the steps of hooking and pouring. CraneCoach opens both
 * steps and knows the bucket by the cargo name that also loads it. Slab, walls and the coach's
 * target share one middle, so they move together.
 */
using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Lessons;

/// <summary>A bucket of concrete for a slab behind high walls, into which only a tower crane can see.</summary>
internal sealed class BirdsEye : Lesson
{
    private const string Bucket = "ConcreteBucket01", Walls = "Walls";

    /// <summary>
    /// Inside is half of the clear width, so the walls enclose 4.2 by 4.2 metres. The slab reaches
    /// 1.3 metres from the middle, which leaves 0.8 metres to the wall on each side.
    /// </summary>
    private const double WallHeight = 2.6, Inside = 2.1;

    private static readonly Vector2 middle = new(4, 9);

    /// <summary>One and a half cubic metres. The bucket holds two.</summary>
    private static readonly Slab slab = Slab.Box(0.22f, middle, 2.6f, 2.6f);

    public override string Id => "Tutorial_75x50_TowerCrane_01";

    protected override IEnumerable<MachineDefinition> Machines => Family(static machine => machine.Type == KrMachineType.Stationary);

    /// <summary>For the largest crane.</summary>
    public override CranePad Crane => new(new(-9, 0, 0), Height: 10) { Size = 9 };

    /// <summary>
    /// The first two walls run the whole length with the corners, and the other two fit between
    /// them, so no blocks overlap.
    /// </summary>
    public override (string Name, Action<Form> Build)[] Props =>
    [
        (Walls, static f => f.Use(RawConcrete)
            .SolidBlock((-Inside - 0.2, -0.1, -Inside - 0.2), (-Inside, WallHeight, Inside + 0.2))
            .SolidBlock((Inside, -0.1, -Inside - 0.2), (Inside + 0.2, WallHeight, Inside + 0.2))
            .SolidBlock((-Inside, -0.1, -Inside - 0.2), (Inside, WallHeight, -Inside))
            .SolidBlock((-Inside, -0.1, Inside), (Inside, WallHeight, Inside + 0.2))),
    ];

    public override Step[][] Parts =>
    [
        [
            Happens([
                .. Tidy(),
                Put(Id, Walls, areSolid: true, (new(middle.X, 0, middle.Y), 0)),
                FullBucket(new(5, 0, -6)),
                LendCrane(), Hedda(KrText.BirdsEye_begin)]),
            Hook(Bucket).Opens(CraneCoach.Taking(Bucket)),
            Pour(slab, minutes: 2.5f, isPaid: false).Opens(CraneCoach.Pouring(Bucket, middle)),
            Happens(Hedda(KrText.BirdsEye_done)),
        ],
    ];

    private static Act FullBucket(Vector3 place) => Act.Of<KrActionLoadObject>("Full bucket", load =>
    {
        load.dynamicObjects = true;
        load.lifespan = KrMissionObjectLifespan.MissionEnd;
        // One full bucket is enough: the slab takes 0.22 * 2.6 * 2.6, about 1.49 cubic metres.
        load.fillState = 1;
        load.templatePaths = ["Cargo/" + Bucket];
        load.guids = ["Lesson bucket"];
        load.positions = [place];
        load.rotations = [Quaternion.Identity];
    });

    /// <summary>The pad takes it from where it comes into the world.</summary>
    private static Act LendCrane() => Act.Of<KrActionSetMachine>("Lend the crane", static lend =>
    {
        lend.setMachineMethod = KrActionSetMachine.SetMachineMethod.None;
        lend.useSelectedMachine = true;
        lend.rentMachine = true;
        lend.switchToMachine = true;
    });
}
