namespace Kr.Shading;

/// <summary>Switches something in the shader of one material, and only where that changes anything.</summary>
[Unused]
public sealed class KrMaterialKeywordToggle(Material material, string keyword)
{
    private bool enabled = material.IsEnabled(keyword);

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            material.Enable(keyword, enabled = value);
        }
    }

    public void Enable() => Enabled = true;

    public void Disable() => Enabled = false;
}
