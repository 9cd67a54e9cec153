/*
 * Builds the finished site of each mission and checks that nothing on it collides, standing or
 * moving, and that a second build equals the first. Things, solids and moving parts are reduced to
 * boxes turned about the upright axis, which Meet compares, while IsPartOf and IsOn let off what
 * belongs together. RoomOf makes such a box for a moving part at one moment, from the places
 * PlacesOf gathers. Two further tests ask SiteFloors where a floor covers the grass and how high a
 * lawn lies. Collisions are collected first, so that a failure lists them together.
 */
using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Content.Modelling;
using Kr.Content.World;
using Kr.Content.World.Buildings;
using Kr.Content.World.Sites;
using Kr.Engine;
using Kr.Persistence;

namespace Content.Tests;

public sealed class FinishedSiteTests
{
    /// <summary>Metres by which things may touch.</summary>
    private const float Slack = 0.07f;

    public static TheoryData<string> Missions => [.. AllMissions.WithResult];

    [Theory, MemberData(nameof(Missions))]
    public void Nothing_stands_in_anything_else(string mission)
    {
        var form = new Form(coarse: true);
        Array.Find(AllMissions.Plans, plan => plan.Id == mission)!.Result!(form);
        var faults = new List<string>();
        for (int i = 0; i < form.Things.Count; i++)
        {
            Standing thing = form.Things[i];
            // Starting after i compares each pair once and no thing with itself.
            faults.AddRange(from other in form.Things.Skip(i + 1) where Meet(thing.Room, other.Room) select Tell(thing, other.Name));
            faults.AddRange(from solid in form.Solids
                            where Meet(thing.Room, solid) && !IsPartOf(solid, thing.Room)
                            select Tell(thing, $"something solid at {solid.Middle.X:0.0}, {solid.Middle.Z:0.0}"));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        static string Tell(Standing thing, string other) =>
            $"{thing.Name} at {thing.Room.Middle.X:0.0}, {thing.Room.Middle.Z:0.0} stands in {other}";
    }

    /// <summary>
    /// Cars, riders and runners keep off people, benches and beds, all through the film. What only rises or sinks is none of them.
    /// </summary>
    [Theory, MemberData(nameof(Missions))]
    public void Nothing_that_drives_or_runs_goes_through_what_stands(string mission)
    {
        const double Film = 16, Step = 0.25;
        var form = new Form(coarse: true);
        Array.Find(AllMissions.Plans, plan => plan.Id == mission)!.Result!(form);
        var faults = new SortedSet<string>();
        // Samples 65 moments, from 0 to 16 seconds with both ends. A part counts only while its
        // motion has a place away from the upright axis: (0, 3, 0) is mere rising and is passed
        // over. The set keeps a thing that is hit at many moments to one line.
        foreach (MovingPart part in form.MovingParts)
            for (double second = 0; second <= Film; second += Step)
                if (part.Motion(second)?.Place is { } gone && new Vector2(gone.X, gone.Z).Length() > 0
                    && FilmSet.PoseOf(part, second) is { } pose)
                {
                    SolidBox room = RoomOf(part.Form, pose);
                    faults.UnionWith(from thing in form.Things where Meet(thing.Room, room) && !IsOn(part, thing)
                                     select $"{thing.Name} at {thing.Room.Middle.X:0.0}, {thing.Room.Middle.Z:0.0} is run over");
                }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>It leaves memory when the player is far away, and is built anew when he comes back.</summary>
    [Theory, MemberData(nameof(Missions))]
    public void What_is_built_again_looks_the_same(string mission)
    {
        // Compared corner by corner in order, people included, so a plan's result may not depend
        // on the clock or on anything an earlier build left behind.
        Vertex[] first = Build(), second = Build();
        Assert.NotEmpty(first);
        Assert.Equal(first, second);

        Vertex[] Build()
        {
            var form = new Form(coarse: true);
            Array.Find(AllMissions.Plans, plan => plan.Id == mission)!.Result!(form);
            return [.. form.Vertices, .. form.Groups.Values.SelectMany(static people => people.Vertices)];
        }
    }

    /// <summary>A slab of 6 by 2 m beside the middle of a site that is turned, below a roof of 6 by 12 m.</summary>
    [Theory]
    [InlineData(5, 0, true)]
    [InlineData(7.8, 0.8, true)]
    [InlineData(5, 4, false)]
    [InlineData(-5, 0, false)]
    public void Grass_grows_beside_a_floor_and_not_through_it(float x, float z, bool isCovered)
    {
        // The slab covers x from 2 to 8 and z from -1 to 1. The point (5, 4) lies under the roof
        // but beside the slab and must stay open, while (-5, 0) would be covered if the site were
        // mirrored.
        var terrace = new Structure("Terrace", static f => f.Use(Paints.Concrete).Block((2, -0.2, -1), (8, 0.05, 1))
            .Block((2, 2.4, -6), (8, 2.5, 6)));
        Vector3 site = new(100, 20, 50);
        Quaternion turn = Turn.Euler(0, 90, 0);
        var floors = new SiteFloors("", new KrSceneryData { mesh = terrace.Near, position = site, rotation = turn });
        // The same steps that place the mesh: into the game's axes, then the site's turn, then its
        // position. Another order would ask about a different spot.
        Vector3 place = site + Vector3.Transform(GameAxes.Turned(new Vector3(x, 0, z)), turn);
        Assert.Equal(isCovered, floors.Cover(place.X, place.Z));
    }

    /// <summary>A slope of turf that is 4 m high at x = 4, with a step of wood across its middle.</summary>
    [Theory]
    [InlineData(1, 0, 1f, false)]
    [InlineData(3.5f, 1, 3.5f, false)]
    [InlineData(2, 0, 2f, true)]
    [InlineData(6, 0, null, false)]
    public void Grass_grows_on_a_lawn_as_high_as_that_lies(float x, float z, float? height, bool isCovered)
    {
        var slope = new Structure("Slope", static f => f.Use(Paints.Lawn).Pane((0, 0, 2), (4, 4, 2), (4, 4, -2), (0, 0, -2))
            .Use(Paints.Concrete).Block((1.8, 1.7, -1), (2.2, 2.1, 1)));
        Vector3 site = new(100, 20, 50), place = site + GameAxes.Turned(new Vector3(x, 0, z));
        var floors = new SiteFloors("", new KrSceneryData { mesh = slope.Near, position = site, rotation = Quaternion.Identity });
        // The height found is rounded to quarter metres, so 23.47 passes for 23.5. Off the lawn,
        // at x = 6, both sides are null, as adding to a null height stays null.
        Assert.Equal(height + site.Y, floors.LawnAt(place.X, place.Z) is { } found ? MathF.Round(found * 4) / 4 : null);
        Assert.Equal(isCovered, floors.Cover(place.X, place.Z));
    }

    /// <summary>Whether a thing goes along with a part, on which it was put.</summary>
    private static bool IsOn(MovingPart part, Standing thing) => part.Form.Things.Exists(own =>
        Vector3.Distance(Vector3.Transform(own.Room.Middle, part.Frame), thing.Room.Middle) < Slack);

    /// <summary>The box round a part and those on it.</summary>
    private static SolidBox RoomOf(Form part, Matrix4x4 pose)
    {
        // The box is measured in the part's own axes and then posed. The length of the posed x
        // axis serves as the scale for all three sides, and the heading is flattened because Meet
        // expects upright boxes. A part without any corner would make Aggregate throw.
        Vector3[] places = [.. PlacesOf(part)];
        Vector3 low = places.Aggregate(Vector3.Min), high = places.Aggregate(Vector3.Max);
        Vector3 along = Vector3.TransformNormal(Vector3.UnitX, pose);
        return new(Vector3.Transform((low + high) / 2, pose), (high - low) * along.Length(), Vector3.Normalize(along with { Y = 0 }));
    }

    /// <summary>
    /// Calls itself for parts mounted on this one and brings their places into its axes through
    /// their frames, so a wheel widens the box of its car. Their own motion is left out.
    /// </summary>
    private static IEnumerable<Vector3> PlacesOf(Form part) =>
        new[] { part }.Concat(part.Groups.Values).SelectMany(static form => form.Vertices.Select(static vertex => vertex.Position))
            .Concat(part.MovingParts.SelectMany(static on => PlacesOf(on.Form).Select(place => Vector3.Transform(place, on.Frame))));

    /// <summary>Whether two boxes that are turned about the upright axis reach into each other.</summary>
    private static bool Meet(SolidBox a, SolidBox b)
    {
        // Boxes 1 m high with middles 0.95 m apart overlap by 5 cm, less than the slack, and count
        // as touching only.
        if (MathF.Abs(a.Middle.Y - b.Middle.Y) > (a.Size.Y + b.Size.Y) / 2 - Slack) return false;
        // Two upright boxes are apart as soon as a gap shows along one of their four side
        // directions, so all four must overlap by more than the slack.
        return new[] { a.Along, Across(a), b.Along, Across(b) }.All(axis =>
            MathF.Abs(Vector3.Dot(a.Middle - b.Middle, axis)) < Reach(a, axis) + Reach(b, axis) - Slack);
    }

    /// <summary>A stall notes its counter as solid.</summary>
    private static bool IsPartOf(SolidBox part, SolidBox whole) => new[] { whole.Along, Across(whole) }.All(axis =>
        MathF.Abs(Vector3.Dot(part.Middle - whole.Middle, axis)) + Reach(part, axis) < Reach(whole, axis) + Slack);

    /// <summary>
    /// Level and of length 1, as long as Along is.
    /// </summary>
    private static Vector3 Across(SolidBox box) => Vector3.Cross(box.Along, Vector3.UnitY);

    /// <summary>
    /// Half the length of the box's shadow on the axis: 4 by 2 m turned by 45 degrees gives (0.71 *
    /// 4 + 0.71 * 2) / 2, about 2.1. Height plays no part, as the axes are level.
    /// </summary>
    private static float Reach(SolidBox box, Vector3 axis) =>
        (MathF.Abs(Vector3.Dot(box.Along, axis)) * box.Size.X + MathF.Abs(Vector3.Dot(Across(box), axis)) * box.Size.Z) / 2;
}
