/*
 * Registers a factory for the loading screen's tips under the name "UI_Tooltips"; the localized
 * texts are read when it runs.
 */
using Kr.UI;
using static Kr.Localization.KrText;

namespace Kr.Content;

/// <summary>What the loading screen tells.</summary>
public static class Tips
{
    public static void Register() => Resources.Register("UI_Tooltips", static () => new KrTooltipData(
        tip_wetSoil, tip_outriggers, tip_views, tip_repair, tip_idle, tip_heaps, tip_hook, tip_slope, tip_autosave, tip_backups,
        tip_compact, tip_trailer));
}
