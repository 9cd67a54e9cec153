using Kr.Scene.Terrain;

namespace Kr.Content.Machines;

/// <summary>Lets the player see what lies in a bucket.</summary>
internal static class FillPlanes
{
    private const int Corners = 16;

    private static readonly Mesh heap = KrTerrainMesh.Create(new(-0.5f, 0, -0.5f), new(0.5f, 0, 0.5f), new(Corners, Corners),
        skirt: 0.3f, reach: 1);

    private static readonly Material material = MakeMaterial();

    /// <summary>A heap that rises to the opening while the holder fills. All in the part's own frame.</summary>
    /// <param name="opening">Which way is up in a full bucket.</param>
    /// <param name="mouth">Middle of the opening.</param>
    /// <param name="size">Of the opening: across the bucket and along it.</param>
    /// <param name="depth">How far below the opening an almost empty bucket has its content.</param>
    public static void ShowFill(this SceneObject part, KrMachineComponent holder, Vector3 opening, Vector3 mouth, Vector2 size, float depth)
    {
        Vector3 empty = mouth - Vector3.Normalize(opening) * depth;
        var plane = new SceneObject("Fill", part);
        plane.Add<MeshRenderer>(r =>
        {
            r.Mesh = heap;
            r.Material = material;
            r.EndDistance = 120;
        });
        plane.Add<KrFillPlaneComponent>(p =>
        {
            p.machineState = KrMachineState.Always;
            p.componentOrder = holder.componentOrder + 1;
            p.fillStateProviderComponent = holder;
            p.xPosBorders = new(empty.X, mouth.X);
            p.yPosBorders = new(empty.Y, mouth.Y);
            p.zPosBorders = new(empty.Z, mouth.Z);
            p.scaleXCurve = Curve.Linear(0, size.X * 0.9f, 1, size.X);
            p.scaleZCurve = Curve.Linear(0, size.Y * 0.5f, 1, size.Y);
            p.scaleYCurve = Curve.Linear(0, 0.3f, 1, 1);
            p.startRotation = p.endRotation = Turn.Look(Vector3.Cross(Vector3.UnitX, opening), opening);
        });
    }

    private static Material MakeMaterial()
    {
        const float Top = 0.2f;
        var heights = new Texture(Corners, Corners, mips: false) { Name = "Heap", Filter = TextureFilter.Point, Wrap = TextureWrap.Clamp };
        for (int i = 0; i < Corners * Corners; i++)
        {
            Vector2 at = new Vector2(i % Corners, i / Corners) * 2 / (Corners - 1) - Vector2.One;
            Color32 color = KrEncodedTerrainDataValue.GetDefault().GetColor(Top * (1 - at.X * at.X) * (1 - at.Y * at.Y));
            heights.Pixels[i * 4] = color.R;
            heights.Pixels[i * 4 + 1] = color.G;
            heights.Pixels[i * 4 + 2] = color.B;
            heights.Pixels[i * 4 + 3] = color.A;
        }
        var made = new Material("Fill", "Bucket's content");
        made.Values.Set("_HeightMap", heights);
        made.Values.Set("texelSize", new Vector4(1f / (Corners - 1), 1f / (Corners - 1), 0, 0));
        return made;
    }
}
