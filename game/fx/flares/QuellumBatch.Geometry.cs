/*
 * Keeps two meshes with one square for each shape and fills them in turn. ReBuildGeometry, run
 * when dirty is set, lists the elements and lays out their texture coordinates; DrawMesh then
 * writes only corners and colours, from what Show left in the elements. Both walk
 * FlareElementsArray in the same order and advance by Count, so a change to an element's number of
 * shapes or its texture needs dirty to be set.
 */
namespace Kr.VisualFx;

// The mesh of all flares: a square for each shape.
public sealed partial class QuellumBatch
{
    private const int Corners = 4, IndexCount = 6;

    /// <summary>Shapes for which there is room at first.</summary>
    private const int Few = 64;

    private static readonly Vector3 farApart = new(1000);

    private readonly List<QuellumElement> FlareElementsArray = [];

    // They take turns, so that none is written to while it may still be drawn.
    private Mesh meshA = MakeMesh(Few), meshB = MakeMesh(Few);
    private Material? mat;
    private bool PingPong;

    /// <summary>Takes in every element whose flare has been seen of late.</summary>
    public void ReBuildGeometry()
    {
        FlareElementsArray.Clear();
        int quads = 0;
        foreach (Quellum flare in FlaresList)
        {
            // Culled is set here alone, as the flare leaves the list. A rebuild for another
            // reason, such as an added flare, takes out those that wait too.
            if (flare.occlusion._CullingState == CullingState.CanCull) flare.occlusion._CullingState = CullingState.Culled;
            if (flare.occlusion._CullingState == CullingState.Culled) continue;
            foreach (QuellumElement element in flare.Elements)
            {
                FlareElementsArray.Add(element);
                quads += element.Count;
            }
        }
        SetupMeshes(quads);
        dirty = false;
    }

    /// <summary>The meshes only grow: shapes that they do not need have no size.</summary>
    private void SetupMeshes(int quads)
    {
        // Both meshes have the same size, so one check serves. A need for 80 squares where there
        // are 64 makes room for 120, which puts off the next growth.
        if (quads * Corners > meshA.Vertices.Length)
        {
            meshA.Destroy();
            meshB.Destroy();
            meshA = MakeMesh(quads * 3 / 2);
            meshB = MakeMesh(quads * 3 / 2);
        }
        // DrawMesh writes only the squares in use, so those left over from a longer list would go
        // on being drawn.
        Array.Clear(meshA.Vertices);
        Array.Clear(meshB.Vertices);
        if (!_atlas) return;
        int at = 0;
        foreach (QuellumElement element in FlareElementsArray)
        {
            // elementTextureID must be an index into the atlas's list; otherwise this throws and
            // dirty stays set.
            Rect place = _atlas.elementsList[element.elementTextureID].UV;
            for (int i = 0; i < element.Count; i++, at += Corners)
            {
                SetPicture(meshA.Uv, at, place);
                SetPicture(meshB.Uv, at, place);
            }
        }
    }

    /// <summary>
    /// Upper right, lower right, upper left, lower left: WriteQuad must write the corners in the
    /// same order.
    /// </summary>
    private static void SetPicture(Vector2[] uv, int at, Rect place)
    {
        uv[at] = new(place.XMax, place.YMax);
        uv[at + 1] = new(place.XMax, place.Y);
        uv[at + 2] = new(place.X, place.YMax);
        uv[at + 3] = new(place.X, place.Y);
    }

    private static Mesh MakeMesh(int quads)
    {
        var mesh = new Mesh("Lens flares")
        {
            Vertices = new Vector3[quads * Corners],
            Uv = new Vector2[quads * Corners],
            Colors = new Color32[quads * Corners],
            Indices = new int[quads * IndexCount],
            Bounds = new Bounds(Vector3.Zero, farApart), // it is always in view
        };
        for (int i = 0; i < quads; i++)
        {
            // Two triangles that share the side from corner 1 to corner 2; the square with i = 2
            // gets 8, 9, 10, 10, 9, 11.
            ReadOnlySpan<int> corners = [0, 1, 2, 2, 1, 3];
            for (int k = 0; k < IndexCount; k++) mesh.Indices[i * IndexCount + k] = i * Corners + corners[k];
        }
        return mesh;
    }

    private void DrawMesh()
    {
        Mesh mesh = PingPong ? meshB : meshA;
        PingPong = !PingPong;
        int at = 0;
        foreach (QuellumElement element in FlareElementsArray) WriteElement(mesh, element, ref at);
        mesh.Changed();
        Draw.Mesh(mesh, Matrix4x4.Identity, MaterialOfFlares(), FlareLayer, shadows: ShadowCasting.Off, onlyFor: FlareCamera);
    }

    private static void WriteElement(Mesh mesh, QuellumElement element, ref int at)
    {
        Quellum flare = element.flare;
        float scale = element.Scale * 0.01f * flare.GlobalScale * element.ScaleFinal;
        for (int i = 0; i < element.Count; i++, at += Corners)
        {
            // The mesh still holds corners from an earlier frame, so a hidden shape is emptied,
            // not skipped. Its room stays taken, which keeps the shapes after it in step with
            // their texture coordinates.
            if (!flare.isVisible || scale <= 0)
            {
                mesh.Vertices.AsSpan(at, Corners).Clear();
                continue;
            }
            if (element.type == QuellumElement.Type.Single)
                WriteQuad(mesh, at, element.OffsetPosition, element.size * scale, element.FinalAngle, element.ElementFinalColor);
            else
            {
                SubElement part = element.subElements[i];
                WriteQuad(mesh, at, part.offset, element.size * scale * part.scale, element.FinalAngle + part.angle, part.colorFinal);
            }
        }
    }

    /// <summary>
    /// The angle is in degrees, anticlockwise: at 90, a half size of (2, 1) gives across (0, 2) and
    /// up (-1, 0).
    /// </summary>
    private static void WriteQuad(Mesh mesh, int at, Vector3 middle, Vector2 half, float angle, Color color)
    {
        var (sin, cos) = MathF.SinCos(angle * (MathF.PI / 180));
        half = Vector2.Max(half, Vector2.Zero);
        var across = new Vector3(cos * half.X, sin * half.X, 0);
        var up = new Vector3(-sin * half.Y, cos * half.Y, 0);
        mesh.Vertices[at] = middle + across + up;
        mesh.Vertices[at + 1] = middle + across - up;
        mesh.Vertices[at + 2] = middle - across + up;
        mesh.Vertices[at + 3] = middle - across - up;
        mesh.Colors.AsSpan(at, Corners).Fill(color);
    }

    private Material MaterialOfFlares()
    {
        // The atlas's texture is read once, at the first draw; OnLateUpdate has checked by then
        // that there is one.
        if (mat) return mat;
        mat = new Material("Quellums/Textured Flare Shader", "lens flares") { Blend = Blend.Add, TestsDepth = false, IsTwoSided = true };
        mat.Values.Set("_MainTex", _atlas!.texture);
        return mat;
    }

    protected override void OnDestroy()
    {
        meshA.Destroy();
        meshB.Destroy();
        base.OnDestroy();
    }
}
