namespace Kr.VisualFx;

/// <summary>Shows what the running mission wants of the ground, as long as it is enabled.</summary>
public class KrTerrainHighlightControl : KrBehaviour
{
    private readonly HashSet<MeshRenderer> terrains = [];

    public KrTerrainHighlightControl() => Enabled = false;

    public void RegisterTerrainForHighlighting(MeshRenderer? terrain)
    {
        if (!terrain) return;
        terrains.Add(terrain);
        terrain.Enabled = Enabled;
    }

    public void UnregisterTerrainFromHighlighting(MeshRenderer? terrain)
    {
        if (!terrain) return;
        terrains.Remove(terrain);
        terrain.Enabled = false;
    }

    protected override void OnEnable() => Show(true);

    protected override void OnDisable() => Show(false);

    private void Show(bool isShown)
    {
        terrains.RemoveWhere(static terrain => terrain.IsDestroyed);
        foreach (MeshRenderer terrain in terrains) terrain.Enabled = isShown;
    }
}
