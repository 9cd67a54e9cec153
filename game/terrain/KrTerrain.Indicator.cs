using System.Runtime.InteropServices;
using Kr.VisualFx;

namespace Kr.Scene.Terrain;

// The picture of what a mission wants of the ground. The highlight shows it.
public sealed partial class KrTerrain
{
    private static readonly ShaderValue conditionMapID = "_HeightMapCondition", maxDeltaID = "maxDelta", countsID = "counts",
        conditionColorID = "ConditionColor", enoughID = "enough";

    private static readonly Color toRoll = new(1, 0.72f, 0.1f), toRip = new(0.95f, 0.35f, 0.1f);

    /// <summary>Makes the picture or brings it up to date. It follows the ground by itself.</summary>
    public void ShowConditionIndicator()
    {
        SharedStackData s = stackData;
        s.conditionTexture ??= new Texture(Width, Height, mips: false)
        {
            Name = "Wanted ground", Wrap = TextureWrap.Clamp, Filter = TextureFilter.Point,
        };
        if (!s.conditionIndicator) s.conditionIndicator = CreateConditionIndicator();
        bool isState = s.currentConditionType == TerrainConditionType.STATE;
        s.conditionIndicator.Material = isState ? Manager.terrainConditionStateMaterial : Manager.terrainConditionHeightMaterial;
        ShaderValues values = s.conditionIndicator.Values!;
        values.Set(conditionMapID, s.conditionTexture);
        values.Set(maxDeltaID, MaxConditionDelta);
        values.Set(enoughID, 0);
        values.Set(conditionColorID, (s.stateConditionState & TerrainDataState.COMPACTED) != 0 ? toRoll : toRip);
        values.Set(countsID, new Vector4(s.currentConditionType == TerrainConditionType.HEIGHTS_UP ? 0 : 1,
            s.currentConditionType == TerrainConditionType.HEIGHTS_DOWN ? 0 : 1, 0, 0));
        GetConditionIndexColor(s.conditionTexture);
        s.conditionIndicator.Enabled = false;
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.RegisterHighlightTerrainMesh(s.conditionIndicator);
    }

    /// <summary>
    /// Where only the rest of a hole is shown, it is the highest ground: down to where so much of the work would be done.
    /// </summary>
    /// <param name="share">With which the task is done.</param>
    public void MarkUntil(float share)
    {
        const int Steps = 8;
        SharedStackData s = stackData;
        if (s.currentConditionType != TerrainConditionType.HEIGHTS_DOWN || !s.conditionIndicator) return;
        float low = 0, high = s.conditionDepth, mayStay = (1 - share) * (float)s.conditionHeigtSum;
        for (int step = 0; step < Steps; step++)
        {
            float middle = (low + high) / 2, stays = 0;
            foreach (int i in s.conditionIndices)
                stays += Math.Clamp(s.topTerrain.GetHeightAtIndex(i % Width, i / Width) - s.minimumHeights[i], 0, middle);
            if (stays > mayStay) high = middle;
            else low = middle;
        }
        s.conditionIndicator.Values!.Set(enoughID, low);
    }

    /// <summary>It has the same shape as the ground itself, and knows the same of it.</summary>
    private MeshRenderer CreateConditionIndicator()
    {
        MeshRenderer ground = stackData.renderer!;
        return new SceneObject("Wanted ground", stackData.baseTerrain.Object).Add<MeshRenderer>(picture =>
        {
            picture.Mesh = ground.Mesh;
            picture.CloseMesh = ground.CloseMesh;
            picture.CloseDistance = ground.CloseDistance;
            picture.FarMesh = ground.FarMesh;
            picture.FarDistance = ground.FarDistance;
            picture.Values = ground.Values;
            picture.Shadows = ShadowCasting.Off;
        });
    }

    /// <summary>Writes what is wanted of each texel.</summary>
    public void GetConditionIndexColor(Texture texture)
    {
        Array.Clear(texture.Pixels);
        Span<Color32> pixels = MemoryMarshal.Cast<byte, Color32>(texture.Pixels.AsSpan());
        bool isState = stackData.currentConditionType == TerrainConditionType.STATE;
        foreach (int i in ConditionIndices) pixels[i] = isState ? ColorOfState(i) : ColorOfTarget(i);
        texture.Changed();
    }

    private Color32 ColorOfState(int i)
    {
        bool isThere = (TopTerrain.GetTopStateAtTextureIndex(i % Width, i / Width) & stackData.stateConditionState) != 0;
        return new(isThere ? byte.MaxValue : (byte)0, 0, 1, 0);
    }

    /// <summary>Red and green are the height, blue and alpha the slopes along z and x.</summary>
    private Color32 ColorOfTarget(int i)
    {
        float[] wanted = stackData.minimumHeights;
        int height = (int)(Math.Clamp(wanted[i] - BaseHeight + DrawnDepth, 0, DrawnRange) * 1000);
        (int y, int x) = Math.DivRem(i, Width);
        bool isOnEdge = x == 0 || y == 0 || x == Width - 1 || y == Height - 1;
        int alongZ = isOnEdge ? 1 : EncodeSlope(wanted[i + Width] - wanted[i - Width], 2 * TERRAIN_RESOLUTION.Y);
        int alongX = isOnEdge ? 127 : EncodeSlope(wanted[i + 1] - wanted[i - 1], 2 * TERRAIN_RESOLUTION.X);
        return new((byte)(height / 255), (byte)(height % 255), (byte)Math.Clamp(alongZ, 1, 255), (byte)alongX);
    }

    private void ShowState(int i)
    {
        if (stackData.conditionTexture is { } texture) Paint(texture, i, ColorOfState(i));
    }

    /// <summary>Nothing is left to be done.</summary>
    private void BlankConditionIndicator()
    {
        if (stackData.conditionTexture is not { } texture) return;
        Array.Clear(texture.Pixels);
        texture.Changed();
    }

    private void RemoveConditionIndicator()
    {
        MeshRenderer? picture = stackData.conditionIndicator;
        if (picture && KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.UnRegisterHighlightTerrainMesh(picture);
    }
}
