namespace Kr.VisualFx;

public partial class KrVisualFxSystem
{
    /// <summary>The map looks the same all day and in all weathers.</summary>
    internal void SetMapLight(bool isMap)
    {
        if (KrCameraManager.CurrentCamera is { } camera) camera.SeesNoon = isMap;
        ambientColor = GetDayTimeLightColors.ambientLight;
        useFog = !isMap;
        SetLutTexture(isMap || KrAdministration.VehicleHallActive); // the colours of the map are a drawing's
    }
}
