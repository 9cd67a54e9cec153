namespace Kr.VisualFx;

/// <summary>Switches and tints all that one light is made of: it burns while this component is enabled.</summary>
public sealed class KrQuellumReference : KrBehaviour
{
    private Quellum[] flares = [];
    private Lamp[] lamps = [];
    private Color[] ownColors = [];
    private (float Strength, float Range, float Cone)[] ownPower = [];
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

    /// <summary>Finds its parts, once the light's template stands, and puts them out.</summary>
    public void Initialize()
    {
        flares = [.. Object.GetAllInChildren<Quellum>(includeInactive: true)];
        lamps = [.. Object.GetAllInChildren<Lamp>(includeInactive: true)];
        ownColors = [.. lamps.Select(static lamp => lamp.Color)];
        ownPower = [.. lamps.Select(static lamp => (lamp.Strength, lamp.Range, lamp.Cone))];
        renderers = [.. Object.GetAllInChildren<MeshRenderer>(includeInactive: true)];
        foreach (Quellum flare in flares) flare.Init();
        Switch(false);
    }

    /// <summary>Its flares take its new place; needed for those that stand still.</summary>
    public void UpdatePosition()
    {
        foreach (Quellum flare in flares) flare.UpdatePosition();
    }

    /// <summary>Makes it stronger than its template, and lets it reach farther without getting weaker below.</summary>
    /// <param name="cone">How wide its light falls, compared with its template.</param>
    public void Strengthen(float strength, float range, float cone)
    {
        for (int i = 0; i < lamps.Length; i++)
        {
            lamps[i].Strength = ownPower[i].Strength * strength * range * range;
            lamps[i].Range = ownPower[i].Range * range;
            lamps[i].Cone = ownPower[i].Cone * cone;
        }
    }

    /// <summary>Looks for what hides its flares; for owners whose flares the batch leaves to them.</summary>
    public void OnFixedUpdateOcclusion()
    {
        foreach (Quellum flare in flares) flare.OnFixedUpdateOcclusion();
    }

    protected override void OnEnable() => Switch(true);

    protected override void OnDisable() => Switch(false);

    private void Switch(bool on)
    {
        foreach (Quellum flare in flares)
            if (flare) flare.Enabled = on;
        foreach (Lamp lamp in lamps)
            if (lamp) lamp.Enabled = on;
        foreach (MeshRenderer renderer in renderers)
            if (renderer) renderer.Enabled = on;
    }

    private void Paint(Color tint, float brightness)
    {
        foreach (Quellum flare in flares) flare.GlobalTintColor = tint.WithAlpha(brightness);
        for (int i = 0; i < lamps.Length; i++)
        {
            Color own = ownColors[i];
            lamps[i].Color = new(own.R * tint.R * brightness, own.G * tint.G * brightness, own.B * tint.B * brightness);
        }
    }
}
