using static Kr.MachineSystem.KrMachine.MachineData;

namespace Kr.UI;

/// <summary>
/// A row of icons for what a machine can do or what a job asks for. If they don't fit, the last ones are replaced by three dots.
/// </summary>
public sealed class KrUIMachineFunctions : KrBehaviour
{
    internal const int Gap = 8;

    private const int MoreWidth = 40;

    /// <summary>The places of the row.</summary>
    public KrUIMachineFunctionsItem[] functionItems = [];

    public Image spriteMoreIndicator = null!;
    public bool showMoreIndicator = true;

    /// <summary>The greatest width of the row; 0 for no limit.</summary>
    public int maxWidth;

    /// <summary>The object around the row, hidden while the row is empty.</summary>
    public SceneObject? container;

    public static KrUIMachineFunctions Build(Kit page, Area at, int places)
    {
        SceneObject row = page.Place("Functions", at);
        row.Add<HorizontalLayout>(l =>
        {
            l.Spacing = Gap;
            l.Alignment = new(1, 0.5f);
            l.ControlsWidth = false;
            l.ControlsHeight = false;
        });
        KrUIMachineFunctionsItem[] items = [.. Enumerable.Range(0, places).Select(_ => KrUIMachineFunctionsItem.Build(row))];
        Image more = row.AddChild<Image>("More");
        more.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(MoreWidth, KrUIMachineFunctionsItem.Height));
        more.Sprite = Icons.Find("x40_Icons_MoreFunctions");
        more.PreservesAspect = true;
        more.IsPointerTarget = false;
        return row.Add<KrUIMachineFunctions>(f =>
        {
            f.functionItems = items;
            f.spriteMoreIndicator = more;
            f.maxWidth = (int)at.Width;
            f.container = row;
        });
    }

    /// <summary>The width of a row of so many icons.</summary>
    internal static int WidthOf(int places) => places * (KrUIMachineFunctionsItem.Narrow + Gap);

    /// <summary>The same with the dots beside them.</summary>
    internal static int WidthWithDots(int places) => WidthOf(places) + MoreWidth;

    /// <summary>The dots take the last place of a row beside which there is no room for them.</summary>
    internal void ShowWithinRow(IReadOnlyList<FunctionCategory> machineFunctions)
    {
        int places = functionItems.Length;
        maxWidth = machineFunctions.Count > places ? WidthWithDots(places - 1) : WidthOf(places);
        SetupSprites(machineFunctions, showWorkingHeight: false);
    }

    public void SetupSprites(IReadOnlyList<FunctionCategory> machineFunctions, bool showWorkingHeight)
    {
        if (container != null) container.SetActive(machineFunctions.Count > 0);
        if (container != null && machineFunctions.Count == 0) return;
        int shown = 0, used = 0;
        while (shown < machineFunctions.Count && shown < functionItems.Length)
        {
            int width = functionItems[shown].SetFunction(machineFunctions[shown], showWorkingHeight);
            if (maxWidth > 0 && used + width > maxWidth) break;
            functionItems[shown++].SetActive(true);
            used += width + Gap;
        }
        for (int i = shown; i < functionItems.Length; i++) functionItems[i].SetActive(false);
        bool hasRoom = shown == functionItems.Length || used + MoreWidth <= maxWidth;
        bool isMoreSeen = showMoreIndicator && shown < machineFunctions.Count && hasRoom;
        spriteMoreIndicator.Object.SetActive(isMoreSeen);
    }
}
