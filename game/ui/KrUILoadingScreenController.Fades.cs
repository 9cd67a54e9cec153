/*
 * Covers the game with the loading screen and uncovers it again. FadeToBlack, spread over frames,
 * or InstantFadeToBlack, in one call, brings up the picture and ends in Cover, which shows the
 * parts that screenType asks for, so screenType must be set before. FadeToClear takes this back
 * and resets screenType. Meanwhile the static updates set the text and the target towards which
 * OnUpdate moves the bar.
 */
using System.Collections;

namespace Kr.UI;

// Fading in and out, and the texts on the screen.
public partial class KrUILoadingScreenController
{
    private const string Picture = KrUIHelper.PATH_LOADINGSCREEN_BACKGROUND;

    /// <summary>The share of its brightness that the picture keeps on a black loading screen.</summary>
    private const float Darkened = 0.2f;

    public float fadeTime = Motion.LoadingScreen;

    private KrTooltipData? tooltipData;
    private float barTargetValue;
    private bool faded;

    /// <summary>Says what is being loaded now.</summary>
    public static void UpdateFeedback(string value) { if (Instance) Instance.loadingFeedback.Content = value; }

    /// <summary>How much is loaded, from 0 to 1.</summary>
    public static void UpdateLoadingBar(float value) { if (Instance) Instance.barTargetValue = Math.Clamp(value, 0, 1); }

    private IEnumerator FadeToBlack()
    {
        cGroup.Object.SetActive(true);
        // When the screen is covered already, only Cover runs again, which resets the parts to the
        // current screenType.
        if (!faded)
        {
            if (Resources.Exists<Sprite>(Picture))
            {
                AssetLoad<Sprite> load = Resources.LoadAsync<Sprite>(Picture);
                yield return load;
                background.Show(Pictures.Find(Picture)); // which keeps it for the next time
                Resources.Release(load);
            }
            yield return Fade(0, 1);
        }
        Cover();
    }

    private void InstantFadeToBlack()
    {
        cGroup.Object.SetActive(true);
        background.Show(Pictures.Find(Picture));
        if (screenType.Has(ScreenType.Black)) background.Color = new Color(Darkened, Darkened, Darkened);
        cGroup.Alpha = 1;
        Cover();
    }

    private void Cover()
    {
        faded = true;
        KrActivityIndicator.StartActivityIndicator();
        SetUIObjectsActive(true);
    }

    private IEnumerator FadeToClear()
    {
        KrActivityIndicator.StopActivityIndicator();
        if (screenType.Has(ScreenType.Black)) background.Color = KrUIHelper.COLOR_BLACK;
        yield return Fade(1, 0);
        SetUIObjectsActive(false); // the bar goes with the screen: on a slow computer it would be black for seconds
        background.Show(null);
        faded = false;
        screenType = ScreenType.Undefined;
        cGroup.Object.SetActive(false);
    }

    private IEnumerator Fade(float from, float to)
    {
        for (float passed = 0; passed < fadeTime; passed += Clock.UnscaledDelta)
        {
            cGroup.Alpha = float.Lerp(from, to, passed / fadeTime);
            yield return null;
        }
        // The loop ends without reaching a share of 1, so the final value is set here, and one
        // more frame passes with it before the caller goes on. With a fadeTime of 0 this is all
        // that happens.
        cGroup.Alpha = to;
        yield return null;
    }

    private void SetUIObjectsActive(bool value)
    {
        bool showsTip = value && screenType.Has(ScreenType.Tip), showsBar = value && screenType.Has(ScreenType.Loadingbar);
        loadingFeedback.Content = "";
        loadingFeedback.Object.SetActive(value && screenType.Has(ScreenType.Feedback));
        loadingTipp.Content = showsTip && tooltipData is not null ? tooltipData.GetRandomTip() : "";
        // Missing tip data or an empty list gives an empty text, which hides the whole group.
        tipGroup.SetActive(loadingTipp.Content.Length > 0);
        barTargetValue = loadingBar.Share = 0;
        barGroup.SetActive(showsBar);
        if (showsBar) RegisterForUpdate(KrUIManager.Instance);
        else UnregisterFromUpdate();
        if (value && !showsBar) spinner.StartAnimation();
        else spinner.StopAnimation();
    }

    /// <summary>
    /// Closes a share of the gap equal to the seconds passed: from 0 to a target of 1, steps of 0.1
    /// seconds give 0.1, then 0.19. The cap keeps a frame longer than a second from overshooting.
    /// </summary>
    public override void OnUpdate() => loadingBar.Share = float.Lerp(loadingBar.Share, barTargetValue, MathF.Min(1, Clock.UnscaledDelta));
}
