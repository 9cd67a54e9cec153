/*
 * Checks the cargo catalogue against what the game needs of each piece: a name, a picture, a model
 * and sling points that touch it. The constructor builds a fresh game with only terrain and cargo
 * managers, and Note gathers log messages for the test of the kinds to assert on. That test
 * measures from each sling point to the nearest triangle of the main mesh through the two
 * DistanceTo methods. The concrete bucket has a test of its own, which casts rays down into its
 * mouth.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Content.Tests;

/// <summary>What has to be true of every kind of cargo, however many there are.</summary>
public sealed class CargoTests : IDisposable
{
    /// <summary>Metres from the end of a sling to the piece that it holds: more is seen as air.</summary>
    private const float LongestGap = 0.12f;

    private readonly List<string> errors = [];

    public CargoTests()
    {
        GameLoop.Reset();
        Log.Received += Note;
        Kr.Content.AllModels.Register();
        Kr.Content.Sounds.AllSounds.Register();
        new SceneObject("ground").Add<KrTerrainManager>();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
    }

    /// <summary>
    /// Read from the static list because xUnit needs the cases before the constructor has made a
    /// manager.
    /// </summary>
    public static TheoryData<string> Kinds => [.. Goods.Cargo.Select(static good => good.Id)];

    public void Dispose()
    {
        Log.Received -= Note;
        GameLoop.Reset();
    }

    private void Note(LogMessage message)
    {
        // Warnings count as well: whatever is not plain information makes the test of the kinds
        // fail.
        if (message.Kind != LogKind.Info) errors.Add(message.Text);
    }

    [Fact]
    public void Every_kind_is_known_once() =>
        Assert.Equal(Goods.Cargo.Length, Goods.Cargo.DistinctBy(static good => good.Id).Count());

    [Theory, MemberData(nameof(Kinds))]
    public void A_kind_has_all_that_the_player_sees_and_uses(string id)
    {
        // The id has to match a KrText name exactly, case included, and is also the picture's file
        // name and the key of the cargo data.
        Assert.True(Enum.TryParse(id, out KrText _), "it has no name");
        string picture = Path.Combine(AppContext.BaseDirectory, "assets", "UI", "Cargo", id + ".webp");
        Assert.True(File.Exists(picture), "it has no picture for cards");
        KrCargoObject.CargoData entry = KrCargoManager.Instance.GetCargoData(id)!;
        KrCargoObject piece = Resources.Create(entry.loadingPath)!.Get<KrCargoObject>()!;
        Assert.Equal(id, piece.cargoID);
        Assert.NotEmpty(piece.connectionPoints);
        Mesh look = piece.mainMeshFilter!.Mesh!;
        // Points and vertices are compared as they stand, with no transform applied, so both must
        // be given in the same space.
        Assert.All(piece.connectionPoints, end => Assert.InRange(DistanceTo(look, end), 0, LongestGap));
        Assert.Empty(errors);
    }

    /// <summary>Metres from a mesh to a place.</summary>
    private static float DistanceTo(Mesh mesh, Vector3 place)
    {
        // A mesh without triangles keeps this value and so fails the range check.
        float nearest = float.MaxValue;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            Vector3 a = mesh.Vertices[mesh.Indices[i]], b = mesh.Vertices[mesh.Indices[i + 1]], c = mesh.Vertices[mesh.Indices[i + 2]];
            nearest = MathF.Min(nearest, DistanceTo(a, b, c, place));
        }
        return nearest;
    }

    /// <summary>To a triangle: straight above it to its plane, else to its nearest edge.</summary>
    private static float DistanceTo(Vector3 a, Vector3 b, Vector3 c, Vector3 place)
    {
        Vector3 normal = Vector3.Cross(b - a, c - a);
        // A triangle without area has a zero normal, which would pass all three edge tests and
        // then give NaN when normalized; it is measured by its edges instead. For a (0,0,0), b
        // (1,0,0), c (0,1,0), the place (0.2,0.2,0.5) is inside and 0.5 away, while (2,0,0) is
        // outside and 1 away from b.
        bool isAbove = normal != default && IsInside(a, b) && IsInside(b, c) && IsInside(c, a);
        return isAbove ? MathF.Abs(Vector3.Dot(Vector3.Normalize(normal), place - a))
            : MathF.Min(ToEdge(a, b), MathF.Min(ToEdge(b, c), ToEdge(c, a)));

        bool IsInside(Vector3 from, Vector3 to) => Vector3.Dot(Vector3.Cross(to - from, place - from), normal) >= 0;
        float ToEdge(Vector3 from, Vector3 to)
        {
            // The share of the way along the edge; clamping it keeps the nearest point between the
            // ends. Epsilon avoids 0/0 where both ends coincide, and the result is then the
            // distance to that point.
            float along = Vector3.Dot(place - from, to - from) / MathF.Max((to - from).LengthSquared(), float.Epsilon);
            return Vector3.Distance(place, Vector3.Lerp(from, to, Math.Clamp(along, 0, 1)));
        }
    }

    /// <summary>The concrete comes down a chute, so it lands beyond the end of that.</summary>
    [Fact]
    public void A_bucket_takes_concrete_wherever_that_falls_into_its_mouth()
    {
        const float Aside = 0.48f, High = 1.6f;
        KrCargoObject.CargoData entry = KrCargoManager.Instance.GetCargoData("ConcreteBucket01")!;
        KrCargoObject bucket = Resources.Create(entry.loadingPath)!.Get<KrCargoObject>()!;
        Vector3 mouth = bucket.Transform.ToWorldPoint(new(0, High, 0));
        foreach (Vector3 way in new[] { Vector3.Zero, Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ })
        {
            // The ray is as long as its start is high, so it ends level with the bucket's origin.
            // The first thing hit on the layer must itself carry the gatherer.
            bool isCaught = Physics.Raycast(mouth + way * Aside, -Vector3.UnitY, out RayHit hit, High,
                KrLayerManager.Mask(KrLayer.PavingGround), TriggerQuery.Ignore);
            Assert.True(isCaught && hit.Collider.Get<KrConcreteGathererComponent>(), $"what falls {way * Aside} m aside is lost");
        }
    }
}
