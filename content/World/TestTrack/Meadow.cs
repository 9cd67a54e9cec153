namespace Kr.Content.World.TestTrack;

/// <summary>Grass that grows wherever the camera goes: turfs in square cells, filled by other threads as they come near.</summary>
public sealed class Meadow : Component, ILateFrameHook
{
    private const float Turf = 0.8f, End = 52, Thin = 14, Near = 11;
    private const int Across = 16, Reach = 5, MostAtWork = 3;
    private const float Cell = Turf * Across;

    /// <summary>All turfs in a square of so many metres lean alike. A cell has so many corners of these along each side.</summary>
    private const float Slope = Turf * 2;
    private const int Corners = Across / 2 + 2;

    /// <summary>What a thread gathers for one cell.</summary>
    [ThreadStatic]
    private static List<MeshCopy>? gathered;

    private readonly Dictionary<(int X, int Z), MeshCopies?> cells = [];
    private readonly Stack<MeshCopies> spare = [];
    private readonly List<(int, int)> gone = [];

    /// <summary>Cells that are being sown for ground that has changed meanwhile.</summary>
    private readonly HashSet<(int, int)> outdated = [];
    private int atWork;

    /// <summary>What grows where, relative to this object.</summary>
    public Land Land { get; set; } = null!;

    /// <summary>The model of one patch.</summary>
    public string Model { get; set; } = "Turf";

    /// <summary>How densely it grows at a place, from 0 to 1.</summary>
    public Func<Spot, float> Density { get; set; } = static spot => spot.Grass * (1 - spot.Crop);

    /// <summary>True where no grass may stand: on paving and roads.</summary>
    public Func<float, float, bool> IsClear { get; set; } = static (_, _) => false;

    public void OnLateFrame()
    {
        Camera? camera = Camera.Main;
        if (!camera || camera.OrthographicSize > 0) return;
        Vector3 eye = Transform.ToLocalPoint(camera.Transform.Position);
        int x = (int)MathF.Floor(eye.X / Cell), z = (int)MathF.Floor(eye.Z / Cell);
        Mow(x, z);
        while (atWork < MostAtWork && FindBare(x, z) is { } bare) Sow(bare);
    }

    /// <summary>Frees the cells that were left behind.</summary>
    private void Mow(int x, int z)
    {
        foreach (var ((cx, cz), grass) in cells)
            if (grass && Math.Max(Math.Abs(cx - x), Math.Abs(cz - z)) > Reach + 1) gone.Add((cx, cz));
        FreeGone();
    }

    /// <summary>Something was built there, or taken away: what grows is sown anew.</summary>
    internal void Renew(Oblong area)
    {
        foreach (var ((x, z), grass) in cells)
        {
            bool isInside = x * Cell < area.East && (x + 1) * Cell > area.West && z * Cell < area.North && (z + 1) * Cell > area.South;
            if (!isInside) continue;
            if (grass) gone.Add((x, z));
            else outdated.Add((x, z));
        }
        FreeGone();
    }

    private void FreeGone()
    {
        foreach (var at in gone)
        {
            MeshCopies grass = cells[at]!;
            grass.Object.SetActive(false);
            spare.Push(grass);
            cells.Remove(at);
        }
        gone.Clear();
    }

    /// <summary>The nearest cell in reach that has no grass yet.</summary>
    private (int X, int Z)? FindBare(int x, int z)
    {
        for (int ring = 0; ring <= Reach; ring++)
            for (int dz = -ring; dz <= ring; dz++)
                for (int dx = -ring; dx <= ring; dx += Math.Abs(dz) == ring ? 1 : Math.Max(1, 2 * ring))
                    if (dx * dx + dz * dz <= Reach * Reach && !cells.ContainsKey((x + dx, z + dz))) return (x + dx, z + dz);
        return null;
    }

    private void Sow((int X, int Z) cell)
    {
        cells[cell] = null;
        atWork++;
        MainThread.Work(() => Grow(cell.X * Cell, cell.Z * Cell), turfs => Show(cell, turfs));
    }

    private void Show((int X, int Z) cell, MeshCopy[] turfs)
    {
        atWork--;
        if (!this) return;
        if (outdated.Remove(cell))
        {
            cells.Remove(cell);
            return;
        }
        if (!spare.TryPop(out MeshCopies? grass)) grass = Make();
        cells[cell] = grass;
        grass.Transform.LocalPosition = new(cell.X * Cell, 0, cell.Z * Cell);
        grass.Set(turfs);
        grass.Object.SetActive(turfs.Length > 0);
    }

    private MeshCopies Make() => new SceneObject("Grass", Object).Add<MeshCopies>(c =>
    {
        ModelAsset? model = Models.Load(Model);
        c.Mesh = model?.Mesh;
        c.FarMesh = model?.FarMesh;
        c.Material = Models.Material;
        c.FarDistance = Near;
        c.ThinDistance = Thin;
        c.EndDistance = End;
        c.IsSmall = true;
        c.Shadows = ShadowCasting.Off;
    });

    /// <summary>The turfs of one cell relative to its corner, in an order in which any number of the first cover it evenly.</summary>
    private MeshCopy[] Grow(float west, float south)
    {
        List<MeshCopy> turfs = gathered ??= new(Across * Across);
        turfs.Clear();
        var random = new Random((int)MathF.Round(west) * 7919 + (int)MathF.Round(south));
        float[] corners = new float[Corners * Corners];
        corners.AsSpan().Fill(float.NaN);
        for (int i = 0; i < Across * Across; i++)
        {
            int spot = i * 101 % (Across * Across);   // 101 shares no factor with the number of places
            float x = (spot % Across + random.NextSingle()) * Turf;
            float z = (spot / Across + random.NextSingle()) * Turf;
            float turn = random.NextSingle() * MathF.Tau;
            Spot here = Land.At(west + x, south + z);
            if (Density(here) < 0.3f + 0.5f * random.NextSingle() || IsClear(west + x, south + z)) continue;

            float rough = Noise.Perlin((west + x) / 9 + 5, (south + z) / 9);
            float tone = 0.78f + 0.44f * rough;
            float tall = 0.55f + 0.9f * rough * random.NextSingle();
            Vector3 up = UpAt((int)(x / Slope), (int)(z / Slope));
            Quaternion lean = Quaternion.Normalize(new(Vector3.Cross(Vector3.UnitY, up), 1 + up.Y));
            turfs.Add(new(Matrix4x4.CreateScale(1, tall, 1) * Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateFromQuaternion(lean)
                * Matrix4x4.CreateTranslation(x, here.Height, z), new Vector3(1.03f, 1, 0.9f) * tone, 0));
        }
        return [.. turfs];

        // Asking for the ground beside each turf would take longer than all the rest.
        Vector3 UpAt(int column, int row)
        {
            float height = CornerAt(column, row);
            return Vector3.Normalize(new(Fall(height - CornerAt(column + 1, row)), Slope, Fall(height - CornerAt(column, row + 1))));
        }

        // A lawn may end at a wall.
        static float Fall(float metres) => MathF.Abs(metres) > Slope ? 0 : metres;

        float CornerAt(int column, int row)
        {
            ref float height = ref corners[row * Corners + column];
            if (float.IsNaN(height)) height = Land.At(west + column * Slope, south + row * Slope).Height;
            return height;
        }
    }
}
