/*
 * Gathers the lamps and renderers below its object in Initialize, which has to run first: until
 * then the arrays are empty and switching or painting reaches nothing. Tint and brightness are
 * remembered, and each change of either repaints with both.
 */
namespace Kr.VisualFx;

/// <summary>Switches and tints all lamps of one light together: they burn while this component is enabled.</summary>
public sealed class KrQuellumReference : KrBehaviour
{
    private Lamp[] flares = [];
    private Color[] ownColors = [];
    private MeshRenderer[] renderers = [];
    private Color tint = Color.White;
    private float brightness = 1;

    public Color GlobalTintColor { set => Paint(tint = value, brightness); }

    public float GlobalBrightness
    {
        get => brightness;
        set
        {
            if (brightness != value) Paint(tint, brightness = value);
        }
    }

    /// <summary>Finds the lamps, once the light's template stands, and puts them out.</summary>
    public void Initialize()
    {
        flares = [.. Object.GetAllInChildren<Lamp>(includeInactive: true)];
        // Kept in the order of flares, as Paint pairs them by index. A second call after painting
        // would take the tinted colours for the lamps' own.
        ownColors = [.. flares.Select(static lamp => lamp.Color)];
        renderers = [.. Object.GetAllInChildren<MeshRenderer>(includeInactive: true)];
        Switch(false);
    }

    protected override void OnEnable() => Switch(true);

    protected override void OnDisable() => Switch(false);

    private void Switch(bool on)
    {
        foreach (Lamp lamp in flares)
            if (lamp) lamp.Enabled = on;
        foreach (MeshRenderer renderer in renderers)
            if (renderer) renderer.Enabled = on;
    }

    private void Paint(Color tint, float brightness)
    {
        for (int i = 0; i < flares.Length; i++)
        {
            // Starts from the lamp's own colour, so repeated painting does not add up: red 0.8
            // with tint 0.5 and brightness 2 gives 0.8.
            Color own = ownColors[i];
            flares[i].Color = new(own.R * tint.R * brightness, own.G * tint.G * brightness, own.B * tint.B * brightness);
        }
    }
}
