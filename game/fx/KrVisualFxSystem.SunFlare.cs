namespace Kr.VisualFx;

// The sun dazzles whoever looks at it.
public partial class KrVisualFxSystem
{
    private const float SunDistance = 1000;

    public Quellum? sunFlare;

    private float maxSunFlareBrightness;

    /// <summary>The way the visible sun shines.</summary>
    private Vector3 sunWay = -Vector3.UnitY;

    /// <summary>The sun's lens flare, a kilometre away from the camera; null in a world without one.</summary>
    [Unused] public Quellum? SunFlare => sunFlare ? sunFlare : null;

    private void InitSunFlare()
    {
        if (!sunFlare) return;
        maxSunFlareBrightness = sunFlare.GlobalBrightness;
        sunFlare.Init();
    }

    /// <summary>Haze, clouds and whatever stands before the sun take its glare away.</summary>
    private void PlaceSunFlare()
    {
        Camera? eye = KrCameraManager.CurrentCamera;
        if (!sunFlare || !eye) return;
        bool isInHall = KrAdministration.VehicleHallActive;
        if (isInHall && SunLight.Current) sunWay = SunLight.Current.Transform.Forward;
        float clear = MathF.Min(shadowIntensity, 1 - 1.3f * haziness.IntensitySquared) * dayNightFader
            * (1 - KrMath.InverseLerp(0.55f, 0.9f, clouds.intensity));
        sunFlare.GlobalBrightness = maxSunFlareBrightness * (isInHall ? 1 : Math.Clamp(clear, 0, 1)) * Sky.SunInSight;
        sunFlare.Transform.Position = eye.Transform.Position - sunWay * SunDistance;
    }
}
