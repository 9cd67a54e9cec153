using System.Runtime.InteropServices;
using Kr.Shading;

namespace Kr.VisualFx;

// Colour grading: the finished picture's colours are looked up in a block of 32 by 32 by 32.
public partial class KrVisualFxSystem
{
    private const int LutSize = 32;

    /// <summary>Strip of 32 slices side by side from which the block is made where there is none ready.</summary>
    [Unused] public Texture? lutTexture;

    /// <summary>Where blocks are among the resources: for the garage, where paint shall look true, and for the world.</summary>
    public string neutralLutPath = "", worldLutPath = "";

    public Curve shadowContrastCurve = Curve.Lines((0, 0), (1, 1));

    private Texture? lutTexture3D;

    /// <summary>The path from which the present block came; none for one that was made from a strip.</summary>
    private string loadedLutPath = "";

    /// <summary>Gives nothing for a strip of another size.</summary>
    public static Texture? ConvertLutTo3D(Texture? lut)
    {
        if (!lut) return null;
        if (lut.Width != LutSize * LutSize || lut.Height != LutSize || lut.Format != TextureFormat.Rgba32)
        {
            Log.Warning("LUT Texture could not be processed. Please ensure the texture is 1024x32 and has Read/Write Enabled.");
            return null;
        }
        var block = new Texture(LutSize, LutSize, layers: LutSize, mips: false, shape: TextureShape.Volume)
        {
            Name = "Grading",
            Wrap = TextureWrap.Clamp,
            Filter = TextureFilter.Bilinear,
        };
        Span<Color32> from = MemoryMarshal.Cast<byte, Color32>(lut.Pixels.AsSpan());
        Span<Color32> to = MemoryMarshal.Cast<byte, Color32>(block.Pixels.AsSpan());
        for (int z = 0; z < LutSize; z++)
            for (int y = 0; y < LutSize; y++)
                for (int x = 0; x < LutSize; x++)
                    to[x + LutSize * (y + LutSize * z)] = from[x + LutSize * (z + LutSize * y)];
        return block;
    }

    /// <summary>Takes the colours of the garage, or those of the world.</summary>
    public static void SetLutTexture(bool vehicleHall) => Instance.UseLut(vehicleHall ? Instance.neutralLutPath : Instance.worldLutPath);

    /// <summary>Makes the block anew after the strip has been changed.</summary>
    [Unused] public static void UpdateLUT() => Instance.UseLut("");

    [Unused] public string GetLutPath() => worldLutPath;

    /// <summary>Makes baked shadows harder or softer: they are in the colours' alpha.</summary>
    [Unused]
    public void ApplyContrastCurve(Color32[] colors)
    {
        for (int i = 0; i < colors.Length; i++)
        {
            float contrast = shadowContrastCurve.Evaluate(colors[i].A / 255f);
            colors[i].A = (byte)Math.Clamp(contrast * 255, 0, 255);
        }
    }

    private void UseLut(string path)
    {
        if (loadedLutPath.Length > 0) Resources.Release<Texture>(loadedLutPath);
        else if (lutTexture3D) lutTexture3D.Destroy();
        lutTexture3D = null;
        loadedLutPath = "";
        if (path.Length > 0 && Resources.Exists<Texture>(path))
        {
            lutTexture3D = Resources.Load<Texture>(path);
            loadedLutPath = path;
        }
        else lutTexture3D = ConvertLutTo3D(lutTexture);
        ShaderGlobals.Values.Set(KrStandardShader.ColorCorrectionTexture3DID, lutTexture3D);
    }
}
