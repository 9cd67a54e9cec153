using System.Collections;

namespace Kr.VisualFx;

// The picture comes back out of one colour.
public partial class KrVisualFxSystem
{
    public Material? fadeMaterial;
    public KrScreenFadeControl? fadeControl;
    public Color fadeColor = Color.Black;

    private float fadeTime = 2;

    /// <summary>The colour covers the picture. Whoever covers it calls <see cref="FadeIn"/> afterwards.</summary>
    public bool faded
    {
        get;
        set
        {
            field = value;
            if (!fadeControl) return;
            fadeControl.Enabled = value;
            fadeControl.fadeColor = fadeColor;
        }
    }

    private void InitScreenFade()
    {
        Camera? camera = KrCameraManager.UICamera;
        if (!camera) camera = KrCameraManager.CurrentCamera;
        if (!camera || fadeControl) return;
        fadeControl = camera.Object.Add<KrScreenFadeControl>(control =>
        {
            control.Enabled = false;
            control.fadeMaterial = fadeMaterial;
        });
    }

    [Unused]
    public IEnumerator FadeIn(float fadeDuration)
    {
        fadeTime = fadeDuration;
        for (float elapsed = 0; faded && elapsed < fadeTime;)
        {
            yield return Wait.EndOfFrame;
            elapsed += Clock.UnscaledDelta;
            if (fadeControl) fadeControl.fadeColor = fadeColor.WithAlpha(1 - Math.Clamp(elapsed / fadeTime, 0, 1));
        }
        faded = false;
    }
}
