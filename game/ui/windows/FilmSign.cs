using Kr.Localization;

namespace Kr.UI;

/// <summary>
/// Tells in the lower right corner how a film can be skipped: as it begins, and again when somebody reaches for mouse or keys.
/// </summary>
internal sealed class FilmSign : UiComponent, ILateFrameHook
{
    private const float Edge = 40;

    /// <summary>Seconds for which it stays, and for which it fades.</summary>
    private const float Reading = 2.5f, Fading = 0.6f;

    private CanvasGroup plate = null!;
    private KrUIText words = null!;
    private double fadesFrom;

    public static void Build(SceneObject windows)
    {
        SceneObject place = windows.AddChild("Film");
        place.UiRect.Pin(new(1, 0), new(1, 0), new(-Edge, Edge), Vector2.Zero);
        HorizontalLayout row = KrUIHUDHelpTemplate.Row(place, "Skip");
        row.UiRect.Pin(new(1, 0), new(1, 0), Vector2.Zero, Vector2.Zero);
        row.Object.Add<FitToContent>(static fit =>
        {
            fit.Width = true;
            fit.Height = true;
        });
        KrUIText words = KrUIHUDHelpTemplate.Line(row.Object, "");
        row.Object.SetActive(false);
        place.Add<FilmSign>(sign =>
        {
            sign.plate = row.Object.GetOrAdd<CanvasGroup>();
            sign.words = words;
        });
    }

    void ILateFrameHook.OnLateFrame()
    {
        bool isShown = KrCameraManager.IsFilmRunning, begins = isShown && !plate.Object.ActiveSelf;
        if (begins) words.Content = KrText.hud_SkipFilm.Translate();
        if (isShown != plate.Object.ActiveSelf) plate.Object.SetActive(isShown);
        if (!isShown) return;
        if (begins || Buttons.AnyWentDown || Mouse.Delta != default) fadesFrom = Clock.UnscaledNow + Reading;
        plate.Alpha = 1 - (float)(Clock.UnscaledNow - fadesFrom) / Fading;
    }
}
