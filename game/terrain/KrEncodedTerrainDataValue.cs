using System.Runtime.InteropServices;

namespace Kr.Scene.Terrain;

/// <summary>One texel of a layer of ground.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct KrEncodedTerrainDataValue
{
    /// <summary>Metres: above zero for the lowest layer of a cell, otherwise the thickness of the layer.</summary>
    public float height;

    /// <summary>Slope along x and along z; 127 is level.</summary>
    public byte b, a;

    public TerrainDataState state;

    /// <summary>The height in centimetres is kept in files as two digits of base 255.</summary>
    public readonly byte HeightFirstComponent => (byte)(Centimetres / 255);

    public readonly byte HeightSecondComponent => (byte)(Centimetres % 255);

    private readonly int Centimetres => Math.Clamp((int)MathF.Round(height * 100), 0, 255 * 255 + 254);

    public static KrEncodedTerrainDataValue GetDefault() => new() { b = 127, a = 127 };

    public void SetNormal(int b, int a)
    {
        this.b = (byte)(255 - b);
        this.a = (byte)(255 - a);
    }

    /// <summary>For height maps: red and green are millimetres as two digits of base 255, blue and alpha the slope.</summary>
    public readonly Color32 GetColor() => GetColor(height);

    /// <summary>The same with another height.</summary>
    public readonly Color32 GetColor(float height)
    {
        float millimetres = height * 1000;
        return new((byte)(int)(millimetres / 255), (byte)(int)(millimetres % 255), b, a);
    }

    public void AddState(TerrainDataState bits) => state |= bits;

    public void RemoveState(TerrainDataState bits) => state &= ~bits;
}
