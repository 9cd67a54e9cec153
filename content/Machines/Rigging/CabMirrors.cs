namespace Kr.Content.Machines;

/// <summary>What a driver sees in the mirrors of his cab. From outside they are plain chrome.</summary>
internal static class CabMirrors
{
    /// <summary>Degrees by which a mirror is turned away from the machine's flank, and down.</summary>
    private const float Outwards = 7, Down = 6;

    /// <summary>Metres by which the picture lies before the glass.</summary>
    private const float Proud = 0.003f;

    /// <summary>Gives the cockpit a picture for the glass on each side of the driver.</summary>
    public static void AddMirrors(SceneObject cockpit, float driver, Mark[] panes)
    {
        Mark[][] sides = [.. panes.GroupBy(pane => pane.Middle.X > driver).Select(static side => side.ToArray())];
        for (int i = 0; i < sides.Length; i++) Add(cockpit, driver, sides[i], i, sides.Length);
    }

    /// <summary>A small mirror below a large one shows the same, only smaller.</summary>
    private static void Add(SceneObject cockpit, float driver, Mark[] panes, int turn, int turns)
    {
        Mark largest = panes.MaxBy(static pane => pane.Size.X * pane.Size.Y);
        MeshRenderer glass = new SceneObject("Mirrors", cockpit).Add<MeshRenderer>(r =>
        {
            r.Mesh = Glaze(panes);
            r.Material = new Material("Unlit/Mirror", "Mirror") { IsTwoSided = true };
            r.Shadows = ShadowCasting.Off;
        });
        float side = MathF.Sign(largest.Middle.X - driver);
        var eye = new SceneObject("Mirror", cockpit);
        eye.Transform.SetLocalPose(largest.Middle - Proud * Vector3.UnitZ, Turn.Euler(Down, 180 - side * Outwards, 0));
        eye.Add<KrMachineInteriorMirror>(mirror =>
        {
            mirror.glass = glass;
            mirror.aspect = largest.Size.X / largest.Size.Y;
            mirror.turn = turn;
            mirror.turns = turns;
        });
    }

    /// <summary>Left and right change places in a mirror.</summary>
    private static Mesh Glaze(Mark[] panes)
    {
        var vertices = new List<Vector3>();
        var places = new List<Vector2>();
        var indices = new List<int>();
        foreach (Mark pane in panes)
        {
            int first = vertices.Count;
            Vector3 low = pane.Box.Min;
            Vector3 size = pane.Size;
            foreach (var (x, y) in Form.MirrorOutline(0, size.X, 0, size.Y))
            {
                vertices.Add(low + new Vector3((float)x, (float)y, -Proud));
                places.Add(new(1 - (float)x / size.X, (float)y / size.Y));
            }
            for (int i = first + 2; i < vertices.Count; i++) indices.AddRange([first, i, i - 1]);
        }
        var mesh = new Mesh("Mirrors")
        {
            Vertices = [.. vertices],
            Uv = [.. places],
            Colors = [.. Enumerable.Repeat((Color32)Color.White, vertices.Count)],
            Indices = [.. indices],
        };
        mesh.RecalculateNormals();
        mesh.RecalculateBounds();
        return mesh;
    }
}
