/*
 * Builds houses, cargo and construction projects from code and checks their shapes by bounding
 * boxes. The style test compares near and far meshes over 25 seeds. The project tests turn what
 * stands at a step into axis-aligned boxes with SolidsOf and look for overlaps with the slots and
 * with two reserved corners. Built runs a build action on an empty Form, and BoxOf finds the room
 * that a slot's cargo takes.
 */
using System.Numerics;
using Kr.Content.Cargo;
using Kr.Content.Modelling;
using Kr.Content.World.Sites;
using Kr.Content.World.Buildings;
using Kr.Engine;

namespace Content.Tests;

public class TownTests
{
    /// <summary>
    /// Rows start at seed * 9, since Row gives each of its houses the next seed; with steps of 1,
    /// neighbouring runs would share nearly all their house seeds.
    /// </summary>
    private static readonly Dictionary<string, Action<Form, int>> styles = new()
    {
        ["town houses"] = (f, seed) => Row(f, seed * 9, 30 + seed, 8.5, Styles.TownHouse),
        ["tenements"] = (f, seed) => Row(f, seed * 9, 40 + seed, 16, Styles.Tenement),
        ["storehouses"] = (f, seed) => Row(f, seed * 9, 30, 15, Styles.Storehouse),
        ["family house"] = (f, seed) => Styles.FamilyHouse(seed).Build(f),
        ["apartments"] = (f, seed) => Styles.Apartments(seed, 20 + seed, 8).Build(f),
        ["tower"] = (f, seed) => Styles.Tower(f, seed, 26, 22, 10 + seed),
        ["school"] = (f, seed) => Styles.CivicHall(f, seed, "SCHOOL"),
        ["warehouse"] = (f, seed) => Styles.Warehouse(seed, 20 + seed, 18).Build(f),
        ["factory"] = (f, seed) => Styles.Factory(seed, 20 + seed, 18).Build(f),
    };

    private static readonly Dictionary<string, (Project Project, float Width, float Depth)> projects = new()
    {
        ["harbour house"] = (Project.Of(new(12.5, 7.5, 3) { Pitch = 36 }, Methods.PrecastPanels, 25, 25), 25, 25),
        ["hall"] = (Projects.SteelHall(1), 50, 25),
        ["tower"] = (Projects.OfficeTower(1), 50, 50),
        ["bridge"] = (Projects.GirderBridge(2), 50, 25),
    };

    public static TheoryData<string> StyleNames => [.. styles.Keys];

    public static TheoryData<string> ProjectNames => [.. projects.Keys];

    [Theory, MemberData(nameof(StyleNames))]
    public void Every_seed_gives_a_building_whose_far_version_has_the_same_outline(string style)
    {
        for (int seed = 0; seed < 25; seed++)
        {
            var built = new Structure(style, f => styles[style](f, seed));
            Assert.All(built.Near.Vertices.Concat(built.Near.Normals), v => Assert.True(float.IsFinite(v.LengthSquared())));
            Assert.InRange(Vector3.Distance(built.Near.Bounds.Size, built.Far.Bounds.Size), 0, 2.5f);
            Assert.InRange(built.Far.Indices.Length, 1, built.Near.Indices.Length);
        }
    }

    [Fact]
    public void Cargo_fills_its_box() => Assert.All(Goods.All, row =>
    {
        Bounds shape = Bounds.Of([.. Built(row.Value.Build).Vertices.Select(c => c.Position)]), box = BoxOf(new(row.Key, default));
        Assert.True(Grown(box, 0.03f).Contains(shape.Min) && Grown(box, 0.03f).Contains(shape.Max),
            $"{shape.Min} to {shape.Max} sticks out");
        Assert.InRange(Vector3.Distance(shape.Size, box.Size), 0, 0.3f);
    });

    [Theory, MemberData(nameof(ProjectNames))]
    public void Every_slot_is_free_open_to_the_sky_and_rests_on_something(string name)
    {
        foreach (Step step in projects[name].Project.Steps.Where(step => step.Slots.Length > 0))
        {
            Bounds[] standing = SolidsOf(step.Standing + projects[name].Project.During);
            Assert.InRange(step.Slots.Length, 1, 8);
            Assert.All(step.Slots, slot =>
            {
                // The box loses 0.04 on each side so that mere touching doesn't count. The shaft
                // is 100 higher with its middle raised by 50: its bottom stays where it was and
                // its top rises by 100, so it meets whatever would block a load let down from
                // above.
                Bounds box = Grown(BoxOf(slot), -0.04f), shaft = new(box.Center + new Vector3(0, 50, 0), box.Size + new Vector3(0, 100, 0));
                Assert.DoesNotContain(standing.Concat(step.Slots.Where(other => other != slot).Select(BoxOf)), shaft.Intersects);
                // Growing the shrunk box by 0.2 reaches 0.16 past the true one, far enough to meet
                // what the cargo rests on.
                Assert.Contains(standing, Grown(box, 0.2f).Intersects);
            });
        }
    }

    [Theory, MemberData(nameof(ProjectNames))]
    public void The_corners_for_cargo_and_crane_stay_free(string name)
    {
        var (project, width, depth) = projects[name];
        // On a plot of 25 by 25 the cargo corner spans x from -11 to 1 and z from 7 to 11, the
        // crane corner x from 4.5 to 11.9 and z from -11.9 to -4.5. Both begin at a height of 0.1,
        // so solids lower than that don't count.
        Bounds cargo = new(new(7.5f - width / 2, 2, depth / 2 - 3.5f), new(12, 3.8f, 4));
        Bounds crane = new(new(width / 2 - 4.3f, 2, 4.3f - depth / 2), new(7.4f, 3.8f, 7.4f));
        Assert.All(project.Steps,
            step => Assert.DoesNotContain(SolidsOf(step.Standing + project.During), box => box.Intersects(cargo) || box.Intersects(crane)));
    }

    /// <summary>
    /// Houses side by side from x = 0 to `length`, each about `width` wide, their fronts near z = 0. The two at the ends have windows round
    /// the corner.
    /// </summary>
    private static void Row(Form f, int seed, double length, double width, Func<int, double, Building> style)
    {
        var dice = new Dice(seed);
        for (double x = 0; x < length - 0.01; seed++)
        {
            // The last house takes all that is left once this is under 1.45 widths. Otherwise the
            // width is drawn, but leaves at least 0.7 widths for the next: with width 10 and 15
            // left, the draw of 7.5 to 13 is capped at 8.
            double wide = length - x < width * 1.45 ? length - x : Math.Min(width * dice.Between(0.75, 1.3), length - x - width * 0.7);
            Building house = style(seed, wide);
            if (x == 0 || x + wide > length - 0.01) house = house with { IsTerraced = false };
            house.Build(f, (x + wide / 2, 0, -house.Depth / 2 - dice.Between(0, 0.3)));
            x += wide;
        }
    }

    private static Form Built(Action<Form> build)
    {
        var form = new Form();
        build(form);
        return form;
    }

    private static Bounds Grown(Bounds box, float by) => new(box.Center, box.Size + new Vector3(2 * by));

    /// <summary>
    /// Bounds can't be turned, so a solid whose Along isn't close to the X axis, in either
    /// direction, gets its size through GameAxes.Turned.
    /// </summary>
    private static Bounds[] SolidsOf(Action<Form> build) =>
        [.. Built(build).Solids.Select(s => new Bounds(s.Middle, MathF.Abs(s.Along.X) > 0.7f ? s.Size : GameAxes.Turned(s.Size)))];

    /// <summary>
    /// The good is placed as a solid and read back through SolidsOf, so a slot's yaw is handled by
    /// the same rule as the structures it is compared with.
    /// </summary>
    private static Bounds BoxOf(Slot slot)
    {
        Good good = Goods.All[slot.Cargo];
        return SolidsOf(f => f.At(slot.At,
            () => f.Solid((-good.Length / 2, 0, -good.Width / 2), (good.Length / 2, good.Height, good.Width / 2)), slot.Yaw))[0];
    }
}
