using System.Collections;
using Kr.Events;

namespace Kr;

/// <summary>
/// Lets some things travel round the world on paths of their own, by day and as far as the player sees them. The third is a special one:
/// it comes only in the haze.
/// </summary>
public sealed partial class KrAnimationController : KrBehaviour
{
    private const string SpecialWeather = "HazeAndWind";
    private const int Special = 2;

    /// <summary>Seconds that the special weather lasts, after which the special thing comes, and for which it stays.</summary>
    private const float WeatherTime = 300, SpecialDelay = 130, SpecialStay = 120;

    public List<AnimationContainer> animations = [];

    private Routine? secretCoroutine;

    /// <summary>False on the lowest quality level.</summary>
    private bool active = true;

    public override void Init()
    {
        KrEvents.GameStarted += OnGameStarted;
        KrEvents.MapToggle += OnMapToggle;
        KrEvents.AtmosSequenceStarted += OnAtmosSequenceStarted;
        foreach (AnimationContainer animation in animations) animation.InitAnimation();
        ActivateSecretAnimation(false, 0);
    }

    public override void OnLateUpdate()
    {
        if (!KrAdministration.GameRunning || !active) return;
        KrCameraFrustum frustum = KrCameraManager.Instance.CameraFrustum;
        foreach (AnimationContainer animation in animations) animation.UpdateAnimation(Clock.Delta, frustum);
    }

    public void OnGameStarted(KrGameStartedArgs args)
    {
        KrQualitySettings.onQualitySettingsChanged -= OnQualitySettingsChanged;
        if (args.gameStarted && !KrDeviceSpecs.isLowMemoryDevice)
        {
            KrQualitySettings.onQualitySettingsChanged += OnQualitySettingsChanged;
            RegisterForLateUpdate(VisualFx.KrVisualFxSystem.Instance);
        }
        else UnregisterFromLateUpdate();
        if (!args.gameStarted) ActivateSecretAnimation(false, 0); // the next company has a weather of its own
    }

    public void OnMapToggle(KrMapToggleArgs args) => HideAnimations();

    public void OnQualitySettingsChanged(KrQualitySettings.KrGraphicSettings newSettings)
    {
        active = newSettings != KrQualitySettings.KrGraphicSettings.Low;
        HideAnimations();
    }

    /// <summary>The next frame in which they may move shows those that are in view.</summary>
    private void HideAnimations()
    {
        foreach (AnimationContainer animation in animations) animation.Hide();
    }

    public void OnAtmosSequenceStarted(KrAtmoStartedArgs args)
    {
        if (KrQualitySettings.CurrentSettings == KrQualitySettings.KrGraphicSettings.Low || args.atmoName != SpecialWeather) return;
        ActivateSecretAnimation(true, args.currentTime * WeatherTime);
    }

    /// <param name="time">Seconds for which the special weather has been there already.</param>
    public void ActivateSecretAnimation(bool on, float time)
    {
        secretCoroutine?.Stop();
        secretCoroutine = null;
        if (on) secretCoroutine = StartRoutine(TimeOutCoroutine(time));
        else if (animations.Count > Special) animations[Special].Blocked = true;
    }

    private IEnumerator TimeOutCoroutine(float atmoTime)
    {
        float delay = SpecialDelay - atmoTime, stay = SpecialStay;
        if (delay > 0) yield return Wait.Seconds(delay);
        else stay += delay;
        if (stay > 0 && animations.Count > Special)
        {
            animations[Special].Blocked = false;
            yield return Wait.Seconds(stay);
        }
        ActivateSecretAnimation(false, 0);
    }

    protected override void OnDestroy()
    {
        secretCoroutine?.Stop();
        KrEvents.GameStarted -= OnGameStarted;
        KrEvents.MapToggle -= OnMapToggle;
        KrEvents.AtmosSequenceStarted -= OnAtmosSequenceStarted;
        KrQualitySettings.onQualitySettingsChanged -= OnQualitySettingsChanged;
        base.OnDestroy();
    }
}
