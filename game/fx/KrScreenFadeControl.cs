namespace Kr;

/// <summary>Lays a colour over all that the camera on the same object shows. Without a material, or with a clear colour, nothing.</summary>
public sealed class KrScreenFadeControl : KrBehaviour, ILateFrameHook
{
    /// <summary>Behind the near plane, before everything else.</summary>
    private const float Nearness = 1.1f;

    private static readonly ShaderValue colorName = "_Color";

    private readonly Mesh sheet = KrMeshCreator.PlaneXY(1, 1, "Fade");
    private readonly ShaderValues values = new();

    public Material? fadeMaterial;
    public Color fadeColor = Color.Clear;

    /// <summary>Setting it takes over its colour as it is now.</summary>
    [Unused]
    public Material? FadeMaterial
    {
        get => fadeMaterial;
        set
        {
            fadeMaterial = value;
            if (!value) return;
            Vector4 color = value.Values.GetVector(colorName);
            fadeColor = new(color.X, color.Y, color.Z, color.W);
        }
    }

    void ILateFrameHook.OnLateFrame()
    {
        Camera? camera = Object.Get<Camera>();
        if (!fadeMaterial || fadeColor.A <= 0 || !camera) return;
        float away = camera.Near * Nearness, height = 2 * away * MathF.Tan(camera.FieldOfView * MathF.PI / 360);
        values.Set(colorName, fadeColor);
        Matrix4x4 at = Matrix4x4.CreateScale(height * camera.Aspect * Nearness, height * Nearness, 1)
            * Matrix4x4.CreateTranslation(0, 0, away) * Matrix4x4.CreateFromQuaternion(Transform.Rotation)
            * Matrix4x4.CreateTranslation(Transform.Position);
        Draw.Mesh(sheet, at, fadeMaterial, values: values, shadows: ShadowCasting.Off, onlyFor: camera);
    }
}
