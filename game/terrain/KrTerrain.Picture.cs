using System.Runtime.InteropServices;
using Kr.Shading;

namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>Pixels and metres of a splat map's edge.</summary>
    private const int SplatSize = 512, SplatMetres = 150;

    /// <summary>The drawn ground reaches from this far below its site to as far above as two digits of base 255 allow.</summary>
    private const float DrawnDepth = 30, DrawnRange = 65.279f;

    /// <summary>Where the fixed border of a site is drawn when it is to lie a little lower.</summary>
    private const float REDUCED_BORDER_HEIGHT = 29.85f;

    private static readonly ShaderValue heightMapID = "_HeightMap", materialMapID = "materialMap", heightOffsetID = "heightOffset",
        splatMapID = "TERRAIN_SPLATMAP", slideID = "slide", texelSizeID = "texelSize", mainTextureID = "_MainTex",
        hasMainTextureID = "hasMainTexture", joinedID = "joined";

    /// <summary>The height maps of the cells around, in the order of the values in <see cref="joinedID"/>.</summary>
    private static readonly (int X, int Y, ShaderValue Heights)[] sides =
        [(-1, 0, "heightsWest"), (1, 0, "heightsEast"), (0, -1, "heightsSouth"), (0, 1, "heightsNorth")];

    /// <summary>
    /// Splat maps by their square of 150 m, shared by all cells in it: red where the ground was touched, green where compacted, blue where
    /// excavated.
    /// </summary>
    private static readonly Dictionary<Int2, Texture> terrainSplatMaps = [];

    private Texture? splatMap;

    /// <summary>The square of 150 m that the cell lies in.</summary>
    private Int2 lightMapIndex;

    /// <summary>The cell's part of the splat map.</summary>
    private Int2 splatFrom, splatTo;

    private void InitPicture()
    {
        MeshRenderer renderer = stackData.renderer = Object.Add<MeshRenderer>();
        ShaderValues values = renderer.Values = new();
        values.Set(heightMapID, stackData.heightMap);
        values.Set(materialMapID, stackData.materialMap);
        values.Set(texelSizeID, GetTexelSize());
        if (isVehicleTerrain) PlaceInBed(renderer, values);
        else PlaceInWorld(renderer, values);
        ShowRenderer();
        stackData.topTerrain.SetTextureData();
    }

    /// <summary>As drawn, where the outermost texels lie on the edges; and the number of the first one in the world.</summary>
    private Vector4 GetTexelSize()
    {
        int columns = Width - 1, rows = Height - 1;
        return new(TERRAIN_SIZE.X / columns, TERRAIN_SIZE.Y / rows, isVehicleTerrain ? 0 : terrainIndex.x * columns,
            isVehicleTerrain ? 0 : terrainIndex.y * rows);
    }

    private void PlaceInWorld(MeshRenderer renderer, ShaderValues values)
    {
        renderer.Transform.Position = MidPosition with { Y = BaseHeight };
        renderer.CloseMesh = Manager.closeTerrainMesh;
        renderer.CloseDistance = 28;
        renderer.Mesh = Manager.terrainMesh;
        renderer.FarMesh = Manager.farTerrainMesh;
        renderer.FarDistance = 110;
        renderer.Material = Manager.terrainMaterial;
        values.Set(heightOffsetID, -DrawnDepth);
        FindSplatMap();
        values.Set(splatMapID, splatMap);
        values.Set(KrStandardShader.GlobalLightmapFloatID,
            KrStandardShader.GetGlobalLightmapFloat(false, lightMapIndex.x, lightMapIndex.y));
        ShowNeighbours();
        foreach (KrTerrain? cell in stackData.neighbours)
            if (cell) cell.ShowNeighbours();
        new SceneObject("Stones", Object).Add<MeshRenderer>(r =>
        {
            r.Mesh = Manager.litterMesh;
            r.Material = Manager.litterMaterial;
            r.Values = values;
            r.EndDistance = 45;
            r.Shadows = ShadowCasting.Off;
        });
    }

    /// <summary>Lets the drawn surface run on smoothly into the next cells.</summary>
    private void ShowNeighbours()
    {
        if (!stackData.renderer || stackData.renderer.Values is not { } values) return;
        Vector4 joined = default;
        for (int i = 0; i < sides.Length; i++)
        {
            KrTerrain? cell = stackData.neighbours[Direction(sides[i].X, sides[i].Y)];
            values.Set(sides[i].Heights, cell ? cell.stackData.heightMap : stackData.heightMap);
            joined[i] = cell ? 1 : 0;
        }
        values.Set(joinedID, joined);
    }

    /// <summary>The load hides a little below the floor where there is none, and closes the gap to the walls.</summary>
    private void PlaceInBed(MeshRenderer renderer, ShaderValues values)
    {
        renderer.Transform.SetLocalPose(new(0, -0.02f, 0), Quaternion.Identity);
        renderer.Transform.LocalScale = new(1.01f, 1, 1);
        if (!cargoComponent!.terrainMesh)
            cargoComponent.terrainMesh = KrTerrainMesh.Create(MinPosition, MaxPosition, TERRAIN_TEXTURE_SIZE, 0, 20);
        renderer.Mesh = cargoComponent.terrainMesh;
        renderer.Material = Manager.vehicleTerrainMaterial;
    }

    /// <summary>The floor of a bed belongs to the machine's own mesh.</summary>
    private void ShowRenderer()
    {
        if (stackData.renderer) stackData.renderer.Enabled = !isVehicleTerrain || !stackData.topTerrain.isBaseTerrain;
    }

    /// <summary>Sets the site's own texture for ground that nobody has worked yet.</summary>
    public void SetMainTexture(Texture? texture)
    {
        if (!texture) return;
        stackData.renderer!.Values!.Set(mainTextureID, texture);
        stackData.renderer.Values.Set(hasMainTextureID, 1);
    }

    /// <summary>Lets the material in a bed seem to slide.</summary>
    public void AnimateUVs(float speed)
    {
        ShaderValues values = stackData.renderer!.Values!;
        values.Set(slideID, values.GetFloat(slideID) + speed);
    }

    /// <summary>Writes the height map and the material map anew for the whole surface.</summary>
    public void SetTextureData()
    {
        for (int y = 0; y < Height; y++)
            for (int x = 0; x < Width; x++)
            {
                UpdateHeightMap(x, y);
                UpdateSplatMap(x, y);
            }
    }

    /// <summary>Shows the present height of one texel and what lies there.</summary>
    public void UpdateHeightMap(int x, int y)
    {
        KrTerrain top = stackData.topTerrain;
        top.ComputeNormal(x, y);
        int i = x + y * Width;
        Paint(stackData.heightMap, i, top.encodedColorArray[i].GetColor(Math.Clamp(top.GetDrawnHeight(x, y), 0, DrawnRange)));
        Paint(stackData.materialMap, i, top.MixMaterials(i));
    }

    private void ComputeNormal(int x, int y)
    {
        float alongX = GetHeightFromNeighbours(x + 1, y) - GetHeightFromNeighbours(x - 1, y);
        float alongZ = GetHeightFromNeighbours(x, y + 1) - GetHeightFromNeighbours(x, y - 1);
        encodedColorArray[x + y * Width].SetNormal(EncodeSlope(alongX, 2 * TERRAIN_RESOLUTION.X),
            EncodeSlope(alongZ, 2 * TERRAIN_RESOLUTION.Y));
    }

    internal static int EncodeSlope(float rise, float run) => rise == 0 ? 128 : (int)(Math.Atan2(rise, run) / MathF.PI * 255 + 128);

    private float GetDrawnHeight(int x, int y)
    {
        float height = GetHeightAtIndex(x, y);
        if (isVehicleTerrain) return MathF.Min(height, GetBedLimit(x, y)) - SinkInBed(height - BaseTerrain.GetHeightAtIndex(x, y));
        if ((GetTopStateAtTextureIndex(x, y) & TerrainDataState.LOCKERINO) == 0) return height - BaseHeight + DrawnDepth;
        return BaseTerrain.reduceLockedTerrainHeight ? REDUCED_BORDER_HEIGHT : DrawnDepth;
    }

    /// <summary>Metres by which the lumpy surface of a load is drawn lower: where nothing lies it would come through the floor.</summary>
    private static float SinkInBed(float thickness)
    {
        const float Lumps = 0.05f;
        return Math.Clamp(Lumps - thickness, 0, Lumps);
    }

    /// <summary>A thin cover lets what is below it shine through.</summary>
    private Color32 MixMaterials(int i)
    {
        const float Opaque = 0.06f;
        Vector3 mix = Vector3.Zero;
        float seen = 1;
        for (KrTerrain? layer = this; layer && seen > 0; layer = layer.underlyingTerrain)
        {
            float share = layer.isBaseTerrain ? seen : seen * Math.Clamp(layer.encodedColorArray[i].height / Opaque, 0, 1);
            mix += share * layer.look;
            seen -= share;
        }
        return new Color(mix.X, mix.Y, mix.Z);
    }

    private static void Paint(Texture texture, int i, Color32 color)
    {
        ref Color32 pixel = ref MemoryMarshal.Cast<byte, Color32>(texture.Pixels.AsSpan())[i];
        if (pixel == color) return;
        pixel = color;
        texture.Changed(i / texture.Width, i / texture.Width + 1);
    }

    private void FindSplatMap()
    {
        lightMapIndex = new((int)MathF.Floor(MinPosition.X / SplatMetres), (int)MathF.Floor(MinPosition.Z / SplatMetres));
        var corner = new Vector3(lightMapIndex.x, 0, lightMapIndex.y) * SplatMetres;
        splatFrom = PixelAt(MinPosition - corner);
        splatTo = PixelAt(MaxPosition - corner);
        if (terrainSplatMaps.TryGetValue(lightMapIndex, out splatMap)) return;
        splatMap = new Texture(SplatSize, SplatSize,
            mips: false) { Name = $"Worked ground {lightMapIndex.ToCompactString()}", Wrap = TextureWrap.Clamp };
        terrainSplatMaps[lightMapIndex] = splatMap;

        static Int2 PixelAt(Vector3 place) => new((int)(place.X / SplatMetres * SplatSize), (int)(place.Z / SplatMetres * SplatSize));
    }

    private void LeaveSplatMap()
    {
        foreach (int id in KrTerrainManager.terrainGridIds)
            if (KrTerrainManager.terrainGrid[id] != this && KrTerrainManager.terrainGrid[id]!.lightMapIndex == lightMapIndex) return;
        terrainSplatMaps.Remove(lightMapIndex);
        if (splatMap) splatMap.Destroy();
    }

    /// <summary>Lets go of what all cells share.</summary>
    internal static void ForgetShared()
    {
        terrainSplatMaps.Clear();
        Array.Clear(block);
    }

    /// <summary>Shows the state of one texel.</summary>
    /// <param name="change">Metres by which it has just risen or sunk: a hand's breadth leaves nothing of the tracks on it.</param>
    public void UpdateSplatMap(int x, int y, float change = 0)
    {
        const float Buries = 0.08f;
        KrTerrain ground = stackData.baseTerrain;
        Texture? map = ground.splatMap;
        if (!map) return;
        TerrainDataState state = stackData.topTerrain.GetTopStateAtTextureIndex(x, y);
        int i = SplatPixel(ground.splatFrom.x, ground.splatTo.x, x, Width)
            + SplatPixel(ground.splatFrom.y, ground.splatTo.y, y, Height) * SplatSize;
        bool isCompacted = (state & TerrainDataState.COMPACTED) != 0;
        // Tyres leave green up to 0.9; more than that was a roller.
        byte green = map.Pixels[i * 4 + 1], tracks = green > 229 ? (byte)0 : (byte)MathF.Max(0, green - MathF.Abs(change) / Buries * 255);
        Paint(map, i, new(Full(state, TerrainDataState.TOUCHED), isCompacted ? (byte)255 : tracks, Full(state, TerrainDataState.EXCAVATED),
            map.Pixels[i * 4 + 3]));
    }

    private static int SplatPixel(int from, int to, int texel, int count) => from + (to - from) * texel / count;

    private static byte Full(TerrainDataState state, TerrainDataState wanted) => (state & wanted) != 0 ? (byte)255 : (byte)0;

    /// <summary>Lets a tyre darken one pixel of the splat map, up to a limit.</summary>
    /// <param name="rolled">Metres that the tyre has rolled up to the pixel's middle: there the bars of its tread are drawn.</param>
    public void PaintToLightmap(int x, int y, float greenToAdd, float maxAmount, float rolled = 0)
    {
        const float TreadRepeats = 4;
        Texture? map = BaseTerrain.splatMap;
        if (!map || (uint)x >= SplatSize || (uint)y >= SplatSize) return;
        int i = x + y * SplatSize;
        float turns = rolled / TreadRepeats;
        map.Pixels[i * 4 + 3] = (byte)((turns - MathF.Floor(turns)) * 255);
        map.Changed(y, y + 1);
        byte green = map.Pixels[i * 4 + 1];
        if (green >= maxAmount * 255) return;
        map.Pixels[i * 4 + 1] = (byte)Math.Min(255, green + greenToAdd * 255);
    }
}
