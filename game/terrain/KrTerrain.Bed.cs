using Kr.MachineSystem;

namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    private int[]? randomIndexArray;

    /// <summary>Finds how high a load can be at each texel, from the limits at the bed's sides, its ends and its middle.</summary>
    public void CreateBulkCargoMinHeights()
    {
        KrBulkCargoComponent bed = cargoComponent!;
        float[] limits = stackData.minimumHeights;
        float half = Width / 2f, third = Height / 3f, center = bed.maxHeightCenter;
        stackData.minHeightsHeightSum = 0;
        for (int i = 0; i < limits.Length; i++)
        {
            int x = i % Width, y = i / Width;
            float across = x <= half ? Mix(bed.maxHeightLeft, center, x / half) : Mix(center, bed.maxHeightRight, (x - half) / half);
            float rear = y / third, front = (y - 2 * third) / third;
            limits[i] = rear <= 1 ? Mix(Mix(bed.maxHeightBack, center, rear), across, rear)
                : front >= 0 ? Mix(Mix(center, bed.maxHeightFront, front), across, 1 - front) : across;
            stackData.minHeightsHeightSum += limits[i] - BaseTerrain.encodedColorArray[i].height;
        }

        static float Mix(float a, float b, float t) => float.Lerp(a, b, Math.Clamp(t, 0, 1));
    }

    /// <summary>Fills the bed with cubic metres of a material, everywhere in proportion to the room there is.</summary>
    public void SpawnVehicleTerrain(double volume, GroundType groundType)
    {
        if (stackData.minHeightsHeightSum <= 0) return;
        double share = volume / HeightToVolumeMultiplier / stackData.minHeightsHeightSum;
        for (int i = 0; i < encodedColorArray.Length; i++)
        {
            float room = stackData.minimumHeights[i] - BaseTerrain.encodedColorArray[i].height;
            TopTerrain.SetHeightDeltaAtTextureIndex(i % Width, i / Width, (float)(share * room), groundType, false);
        }
    }

    /// <summary>Asks for an update: the bed has been tipped, and the load may slide.</summary>
    public void UpdateVehicleTerrain(KrBulkCargoComponent cargoComponent)
    {
        if (isVehicleTerrain) SetDirtyHeights();
        else Log.Warning("Calling UpdateVehicleTerrain for a static terrain. Don't do that!");
    }

    /// <summary>Loads are not shown above the bed's walls, though they may be higher.</summary>
    private float GetBedLimit(int x, int y)
    {
        KrBulkCargoComponent bed = cargoComponent!;
        if (x == 0) return bed.maxHeightLeft;
        if (x == Width - 1) return bed.maxHeightRight;
        if (y == Height - 1) return bed.maxHeightFront;
        if (y == 0) return bed.maxHeightBack;
        return bed.limitGeneralMaxHeigt ? bed.maxHeightCenter : float.MaxValue;
    }

    private void KeepBelowLimit(int x, int y)
    {
        float excess = stackData.topTerrain.GetHeightAtIndex(x, y) - stackData.minimumHeights[x + y * Width];
        if (excess > 0) AddHeightAtRandomIndex2(SubtractHeightNonRecoursiveAtTextureIndex(x, y, -excess));
    }

    /// <summary>Spreads material over texels that still have room; when none has, over all.</summary>
    private void AddHeightAtRandomIndex2(float height)
    {
        randomIndexArray ??= [.. Enumerable.Range(0, encodedColorArray.Length)];
        for (int left = randomIndexArray.Length; left > 0 && height > 0; left--)
        {
            int picked = rnd.Next(left), i = randomIndexArray[picked];
            randomIndexArray[picked] = randomIndexArray[left - 1];
            randomIndexArray[left - 1] = i;
            float room = stackData.minimumHeights[i] - stackData.topTerrain.GetHeightAtIndex(i % Width, i / Width);
            if (room <= 0) continue;
            height -= ChangeHeight(i, MathF.Min(room, height));
            UpdateHeightMap(i % Width, i / Width);
        }
        if (height <= 0) return;
        float share = height / encodedColorArray.Length;
        for (int i = 0; i < encodedColorArray.Length; i++)
        {
            ChangeHeight(i, share);
            UpdateHeightMap(i % Width, i / Width);
        }
    }
}
