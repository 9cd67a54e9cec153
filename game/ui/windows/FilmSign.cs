using Kr.Localization;

namespace Kr.UI;

/// <summary>Tells in the lower right corner how a film can be skipped, as long as one runs.</summary>
internal sealed class FilmSign : UiComponent, ILateFrameHook
{
    private const float Edge = 40;

    private SceneObject plate = null!;
    private KrUIText words = null!;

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
            sign.plate = row.Object;
            sign.words = words;
        });
    }

    void ILateFrameHook.OnLateFrame()
    {
        bool isShown = KrCameraManager.IsFilmRunning;
        if (isShown == plate.ActiveSelf) return;
        if (isShown) words.Content = KrText.hud_SkipFilm.Translate();
        plate.SetActive(isShown);
    }
}
