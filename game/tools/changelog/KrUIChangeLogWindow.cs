namespace Kr.UI;

/// <summary>Shows the makers of the game what has changed, and where.</summary>
public sealed class KrUIChangeLogWindow : KrBehaviour
{
    /// <summary>Metres from which a place is looked at.</summary>
    private const float ViewDistance = 50;
    private const float ViewHeight = 30;

    private static readonly Area place = Kit.Page;

    private readonly List<KrUIChangeLogEntry> rows = [];
    private ScrollView list = null!;

    public static KrUIChangeLogWindow Create() => KrUIRootElement.NewCanvas("Change log", KrUILayer.Windows).Add<KrUIChangeLogWindow>(
        static window => window.list = Kit.On(window.Object).List(place));

    public void Fill(IEnumerable<KrChangeLogEntry> entries)
    {
        foreach (KrUIChangeLogEntry row in rows) row.Object.Destroy();
        rows.Clear();
        foreach (KrChangeLogEntry entry in entries)
        {
            KrUIChangeLogEntry row = KrUIChangeLogEntry.Build(list, this);
            row.SetData(entry);
            rows.Add(row);
        }
    }

    /// <summary>Makes room for the world, and flies the free camera to a place.</summary>
    public void GotoPosition(Vector3 position, Color color, long id)
    {
        list.Object.SetActive(false);
        KrCameraManager cameras = KrCameraManager.Instance;
        if (!cameras.DebugCameraActive) cameras.ToggleDebugCamera();
        Vector3 aside = Vector3.Transform(Vector3.UnitZ * ViewDistance, Turn.Euler(0, Random.Shared.Next(360), 0));
        Transform view = cameras.CameraTransform!;
        view.Position = position + aside + Vector3.UnitY * ViewHeight;
        view.LookAt(position);
        cameras.UpdateDebugRotationValues();
        foreach (KrUIChangeLogEntry row in rows)
            row.descriptionButton.Object.Get<Image>()!.Color = row.EntryData.id == id ? Palette.Raised : Palette.Ground;
    }
}
