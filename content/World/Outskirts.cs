/*
 * Builds the country beyond the tiled area once, on a background thread, and hands it out through
 * a shared task. The constructor computes the ground pieces and scatters trees, grouped by kind
 * and direction; PutUp then places both under a scene object.
 */
using Kr.Content.World.TestTrack;

namespace Kr.Content.World;

/// <summary>The hills and woods round the tiles, which nobody can reach.</summary>
internal sealed class Outskirts
{
    private static readonly Lazy<Task<Outskirts>> made = new(static () => Task.Run(static () => new Outskirts()));

    private readonly List<Land.Piece> ground;
    private readonly List<(int Kind, MeshCopy[] Copies)> woods = [];

    private Outskirts()
    {
        Oblong tiled = Plan.Tiled;
        var land = new Land(Layout.Shared.Ground.Describe) { Opening = (tiled.West, tiled.South, tiled.East, tiled.North) };
        ground = land.Make((2700, 22.5f, false), (6300, 45, false));
        var dice = new Dice(5);
        // Quarter is really an eighth of the circle: due north (0, 1000) gives 4, due east 6.
        var trees = new List<(int Kind, int Quarter, MeshCopy Copy)>();
        for (int i = 0; i < 70_000; i++)
        {
            // The power crowds trees inwards: a draw of 0.5 lands at about 1845 m, not 2100.
            Vector2 p = Line.Heading((float)dice.Between(0, 360)) * (1350 + 1500 * MathF.Pow((float)dice.Between(0, 1), 1.6f));
            if (tiled.Contains(p) || Landscape.ShoreDistance(p) < 4) continue;
            bool isWood = Landscape.WoodAt(p) > 0.5f;
            // Woods keep four in five; open land only trees within 4 of a hedge. Only woods draw
            // here, so changing a test shifts every later tree.
            if (isWood ? !dice.Chance(0.8) : Fields.At(p).Hedge >= 4) continue;
            int kind = isWood && Noise.Perlin(p.X / 200, p.Y / 200) > 0.5f ? 1 : 0;
            Matrix4x4 place = Matrix4x4.CreateScale((float)dice.Between(1.2, 1.9)) * Matrix4x4.CreateRotationY(i)
                * Matrix4x4.CreateTranslation(p.At(Landscape.Height(p) - 2));
            trees.Add((kind, (int)(MathF.Atan2(p.X, p.Y) * 4 / MathF.PI + 4), new(place, new Vector3((float)dice.Between(0.8, 1.1)))));
        }
        foreach (var group in trees.GroupBy(static t => (t.Kind, t.Quarter)))
            woods.Add((group.Key.Kind, [.. group.Select(static t => t.Copy)]));
    }

    /// <summary>Asking for them the first time begins to make them, in the background.</summary>
    public static Task<Outskirts> Made => made.Value;

    public void PutUp(SceneObject parent)
    {
        foreach (Land.Piece piece in ground) Land.Place(parent, piece);
        foreach (var (kind, copies) in woods) Distance.Grow(parent, kind, copies, 1);
    }
}
