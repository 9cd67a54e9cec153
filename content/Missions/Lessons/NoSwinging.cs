/*
 * Sets up a lifting exercise around a crane whose column stands at the site's origin, and has the
 * player hook two pallets and set them on two barrels. Pallets and barrels lie on one circle
 * around that column, on opposite sides of a wall that points away from it, so the load has to
 * pass over or around the wall. The positions come from At, and ColumnInTheMiddle shifts the crane
 * to make them true for machines of different length. Props supplies the wall and barrel shapes
 * that the first step puts down by name.
 */
using Kr.Content.Machines;
using Kr.Localization;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Missions.Lessons;

/// <summary>Pallets over a wall and onto barrels, with a crane that drives.</summary>
internal sealed class NoSwinging : Lesson
{
    private const string Pallet = "Pallet_01", Wall = "Wall", Barrel = "Barrel";

    /// <summary>
    /// Top is shared by the barrel's shape and by the height at which the pallets are wanted, so
    /// both move together.
    /// </summary>
    private const double Height = 2, Top = 1.2;

    /// <summary>Metres from the crane's column to each piece: every crane reaches so far, and the largest can still come so near.</summary>
    private const float Away = 7;

    /// <summary>Degrees on either side of the wall.</summary>
    private const float Near = 24, Far = 42;

    /// <summary>
    /// At(24) gives about (6.4, 0, 2.8) and At(42) about (5.2, 0, 4.7). The barrels mirror them at
    /// negative Z.
    /// </summary>
    private static readonly Vector3[] pallets = [At(Near), At(Far)];

    private static readonly Vector3[] barrels = [At(-Near), At(-Far)];

    public override string Id => "Tutorial_75x50_Crane_01";

    protected override IEnumerable<MachineDefinition> Machines => Family(static machine => machine.Type == KrMachineType.Vehicle
        && machine.Row.Jobs.Any(static job => job.category == KrMachineCategory.Hook));

    public override (string Name, Action<Form> Build)[] Props =>
    [
        (Wall, static f => f.Use(BrickOld).SolidBlock((-0.15, -0.2, -2.4), (0.15, Height, 2.4)).Use(Sandstone)
            .Block((-0.2, Height, -2.45), (0.2, Height + 0.08, 2.45))),
        (Barrel, DrawBarrel),
    ];

    public override Step[][] Parts =>
    [
        [
            Happens([
                .. Tidy(),
                Put(Id, Wall, areSolid: true, (new(Away + 0.2f, 0, 0), 90)),
                Put(Id, Barrel, areSolid: true, (barrels[0], 0), (barrels[1], 40)),
                Lay(new("Lesson pallet 1", Pallet, pallets[0]), new("Lesson pallet 2", Pallet, pallets[1])),
                Lend(Vector2.Zero, 0, ColumnInTheMiddle), Hedda(KrText.NoSwinging_begin)]),
            Mode(KrText.Hint_craneReady),
            Hook(Pallet).Opens(CraneCoach.Taking(Pallet)),
            Set(Pallet, isOwn: true, (barrels[0] with { Y = (float)Top }, 0), (barrels[1] with { Y = (float)Top }, 0))
                .Opens(CraneCoach.Setting(Pallet)),
            Happens(Hedda(KrText.NoSwinging_done)),
        ],
    ];

    /// <summary>
    /// Zero degrees lies along X, where the wall stands, so the sign of the angle chooses the side
    /// of the wall.
    /// </summary>
    private static Vector3 At(float degrees)
    {
        var (ahead, aside) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(aside * Away, 0, ahead * Away);
    }

    /// <summary>Whatever turns stands in the same place, however long the machine is.</summary>
    private static KrPoint ColumnInTheMiddle(KrMachine machine, KrPoint pose)
    {
        // The first link of the first chain is taken as the column; a machine without one would
        // fail here. Its offset is turned with the pose and subtracted: a column 2 m behind the
        // machine's origin puts the machine 2 m ahead.
        Transform column = machine.transformChains[0].transformChain[0];
        Vector3 aside = machine.MainTransform!.ToLocalPoint(column.Position) with { Y = 0 };
        return new(pose.position - Vector3.Transform(aside, pose.rotation), pose.rotation);
    }

    private static void DrawBarrel(Form f)
    {
        const double Wide = 0.55, Narrow = 0.44;
        f.Use(Larch).Lathe((0, 0, 0), (0, 1, 0), 20, (0, 0), (0, Narrow), (Top / 2, Wide), (Top, Narrow), (Top, 0));
        f.Use(TrackSteel);
        foreach (double y in new[] { 0.12, 0.42, Top - 0.48, Top - 0.18 })
        {
            // The hoop follows the bulge, measured at the middle of its 0.06 m height, and stands
            // out by 0.012. For y = 0.42 that is 0.44 + 0.11 * 0.75 + 0.012, about 0.53.
            double radius = Narrow + (Wide - Narrow) * (1 - Math.Abs(y + 0.03 - Top / 2) / (Top / 2)) + 0.012;
            f.Lathe((0, y, 0), (0, 1, 0), 20, (0, radius - 0.03), (0, radius), (0.06, radius), (0.06, radius - 0.03));
        }
        f.Solid((-Narrow, 0, -Narrow), (Narrow, Top, Narrow));
    }
}
