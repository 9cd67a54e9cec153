/*
 * Builds the inner side of a cab's glass and hands it to the interior's glass controller.
 * AddWindows has PanesOf copy the glass out of the cab's mesh and turn it round, puts the copy on
 * an object of its own, and sees that a cube map exists for the panes to mirror. A cab without
 * glass is only marked as having no windows.
 */
namespace Kr.Content.Machines;

/// <summary>The panes of a cab from inside. The model has them from outside only.</summary>
internal static class CabWindows
{
    private const int FaceSize = 16;

    /// <summary>Panes on which nothing of the cab is seen.</summary>
    private const string Plain = "Window/Basic", Mirroring = "Window/CubeMap";

    /// <summary>Gives the cab its windows, which are there only while the player sits in it.</summary>
    public static void AddWindows(this KrMachineInteriorController interior, Rigging rig, SceneObject cab, string driver)
    {
        MeshRenderer? shell = cab.Get<MeshRenderer>();
        Mesh? panes = shell ? PanesOf(shell.Mesh, rig.Root.Name) : null;
        KrMachineInteriorGlassController glass = interior.glassController;
        glass.hasNoWindows = panes is null;
        if (panes is null) return;
        var holder = new SceneObject("Windows", cab);
        MeshRenderer window = holder.Add<MeshRenderer>(r =>
        {
            r.Mesh = panes;
            r.Material = NewMaterial();
            r.Shadows = ShadowCasting.Off;
        });
        // Hidden at first; the interior gets it among its showObjects, added to those already
        // there.
        holder.SetActive(false);
        interior.showObjects = [.. interior.showObjects, holder];
        glass.glassRenderer = [window];
        glass.glassMaterial = NewMaterial();
        glass.basicShader = Plain;
        glass.cubeMapShader = Mirroring;
        glass.addition = driver == "Driver" ? "" : $"_{driver}";
        string path = KrMachineInteriorGlassController.GetCubeMapPath(rig.Machine, glass.addition);
        // A picture already known under this path is kept, and the plain one made here only fills
        // the gap.
        if (!Resources.Exists<Texture>(path)) Resources.Register(path, MakeInside);
    }

    private static Material NewMaterial() => new(Plain, "Cab windows") { Blend = Blend.Alpha };

    /// <summary>All glass of a part, turned round.</summary>
    private static Mesh? PanesOf(Mesh? part, string machine)
    {
        if (part is null || part.Surfaces.Length == 0) return null;
        // The first corner decides whether a triangle is glass. Swapping the other two reverses
        // the winding, so the pane faces inwards; the normals are negated below to match.
        int[] triangles = [.. part.Indices.Chunk(3).Where(t => part.Surfaces[t[0]].Kind == SurfaceKind.Glass)
            .SelectMany(static t => new[] { t[0], t[2], t[1] })];
        if (triangles.Length == 0) return null;
        int[] used = [.. triangles.Distinct()];
        var numbers = new Dictionary<int, int>();
        // Numbers the kept vertices anew, in the order of their first use: triangles 7, 9, 8 and
        // 7, 8, 5 become 0, 1, 2 and 0, 2, 3.
        for (int i = 0; i < used.Length; i++) numbers[used[i]] = i;
        var panes = new Mesh($"{machine} windows")
        {
            Vertices = Array.ConvertAll(used, i => part.Vertices[i]),
            Normals = Array.ConvertAll(used, i => -part.Normals[i]),
            Colors = [.. Enumerable.Repeat((Color32)Color.White, used.Length)],
            Indices = Array.ConvertAll(triangles, i => numbers[i]),
        };
        panes.RecalculateBounds();
        return panes;
    }

    /// <summary>What a pane mirrors of a cab: a light roof, grey walls with windows, and dark seats below them.</summary>
    private static Texture MakeInside()
    {
        var inside = new Texture(FaceSize, FaceSize, layers: 6, shape: TextureShape.Cube) { Name = "Inside of a cab" };
        for (int i = 0; i < FaceSize * FaceSize * 6; i++)
        {
            int face = i / (FaceSize * FaceSize);
            // Faces 2 and 3 are wholly roof and floor. On the others the height comes from the
            // middle of the pixel's row, from 0.9375 in row 0 to -0.9375 in row 15, so the shades
            // below change at rows 2, 7 and 10.
            float up = face == 2 ? 1 : face == 3 ? -1 : 1 - (i / FaceSize % FaceSize + 0.5f) * 2 / FaceSize;
            float grey = up > 0.75f ? 0.34f : up > 0.1f ? 0.42f : up > -0.3f ? 0.16f : 0.09f;
            byte shade = (byte)(255 * grey);
            inside.Pixels[i * 4] = shade;
            inside.Pixels[i * 4 + 1] = shade;
            inside.Pixels[i * 4 + 2] = (byte)(shade * 0.96f);
            inside.Pixels[i * 4 + 3] = 255;
        }
        inside.Changed();
        return inside;
    }
}
