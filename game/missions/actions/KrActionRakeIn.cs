using Kr.Localization;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>
/// While an area is filled up, the crew rakes in what was tipped beside it: who has just missed it needn't buy another load. What the site
/// itself is made of stays where it is.
/// </summary>
public sealed class KrActionRakeIn : KrCrewAction
{
    private const float VolumePerSecond = 0.6f;

    /// <summary>Metres beside the area from which it is raked.</summary>
    private const float Reach = 4;

    /// <summary>Metres of height that are worth a stroke.</summary>
    private const float Noticeable = 0.01f;

    private readonly List<int> hollows = [], heaps = [];

    protected override KrText Message => KrText.RakeIn_crew;

    protected override void Work(KrConditionTerrainBase task)
    {
        foreach (KrTerrainConditionFraction cell in task.terrainFractions)
            if (cell.terrain) Rake(cell.terrain.TopTerrain, task.targetGroundType);
    }

    private void Rake(KrTerrain ground, GroundType material)
    {
        if (ground.ConditionIndices.Length == 0 || ground.isBaseTerrain || ground.groundType != material) return;
        float missing = FindHollows(ground), beside = FindHeaps(ground);
        float most = VolumePerSecond * SECONDS_BETWEEN_STROKES / (float)ground.HeightToVolumeMultiplier;
        float stroke = MathF.Min(most, MathF.Min(missing, beside));
        if (stroke <= 0) return;
        Tell();
        float taken = 0;
        foreach (int i in heaps) taken -= Change(ground, i, -ground.encodedColorArray[i].height * stroke / beside, material);
        foreach (int i in hollows) Change(ground, i, DepthOf(ground, i) * taken / missing, material);
    }

    private static float Change(KrTerrain ground, int i, float height, GroundType material) =>
        ground.SetHeightDeltaAtTextureIndex(i % ground.TERRAIN_TEXTURE_SIZE.x, i / ground.TERRAIN_TEXTURE_SIZE.x, height, material, true);

    private static float DepthOf(KrTerrain ground, int i)
    {
        int width = ground.TERRAIN_TEXTURE_SIZE.x;
        return ground.GetMinHeightAtIndex(i % width, i / width) - ground.GetHeightAtIndex(i % width, i / width);
    }

    /// <summary>Texels of the area that are still too low. Gives the height that they lack together.</summary>
    private float FindHollows(KrTerrain ground)
    {
        hollows.Clear();
        float all = 0;
        foreach (int i in ground.ConditionIndices)
        {
            float depth = DepthOf(ground, i);
            if (depth < Noticeable) continue;
            hollows.Add(i);
            all += depth;
        }
        return all;
    }

    /// <summary>Texels round the area on which the material lies. Gives its height there, all together.</summary>
    private float FindHeaps(KrTerrain ground)
    {
        heaps.Clear();
        Int2 size = ground.TERRAIN_TEXTURE_SIZE;
        int left = size.x, right = 0, front = size.y, back = 0, reach = (int)(Reach / ground.TERRAIN_RESOLUTION.X);
        foreach (int i in ground.ConditionIndices)
        {
            left = Math.Min(left, i % size.x);
            right = Math.Max(right, i % size.x);
            front = Math.Min(front, i / size.x);
            back = Math.Max(back, i / size.x);
        }
        float all = 0;
        for (int y = Math.Max(0, front - reach); y <= Math.Min(size.y - 1, back + reach); y++)
            for (int x = Math.Max(0, left - reach); x <= Math.Min(size.x - 1, right + reach); x++)
            {
                int i = x + y * size.x;
                float height = ground.encodedColorArray[i].height;
                if (height < Noticeable || ground.stackData.isConditionTexel[i]) continue;
                heaps.Add(i);
                all += height;
            }
        return all;
    }
}
