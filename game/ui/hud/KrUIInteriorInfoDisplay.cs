using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>How full the machine's bucket, bed or drum is.</summary>
public sealed class KrUIInteriorInfoDisplay : Component, IFrameHook
{
    public IKrFillState[] fillStateProvider = [];
    public KrSprite fillStateSprite = KrSprite.x50_Icons_FillMachine;

    /// <summary>The level, from 0 to 1.</summary>
    public float currentValue;
    public Image fillImage = null!, icon = null!;
    public KrUIText? labelAmount;

    /// <summary>How fast the bar follows, per second.</summary>
    public float fillSpeed = 1.5f;

    private int shownAmount = -1;

    public void RegisterFillStateProvider(IKrFillState[] providers)
    {
        fillStateProvider = providers;
        shownAmount = -1;
    }

    protected override void OnEnable()
    {
        shownAmount = -1; // another language may have been chosen in a menu
        KrEvents.LanguageChanged += OnLanguageChanged;
    }

    protected override void OnDisable() => KrEvents.LanguageChanged -= OnLanguageChanged;

    private void OnLanguageChanged(KrLanguageChangedArgs args) => shownAmount = -1;

    public void Activate()
    {
        icon.Sprite = KrUIManager.GetIcon(fillStateSprite);
        Object.SetActive(fillStateProvider.Length > 0);
        ShowAmount();
    }

    [Unused] public void Deactivate() => Object.SetActive(false);

    void IFrameHook.OnFrame()
    {
        if (fillStateProvider.Length == 0) return;
        float sum = 0;
        foreach (IKrFillState holder in fillStateProvider) sum += holder.FillState;
        currentValue = sum / fillStateProvider.Length;
        float shown = fillImage.FillAmount, next = KrGlide.Lerp(shown, currentValue, Clock.Delta * fillSpeed);
        // What nobody can see is not painted.
        fillImage.FillAmount = MathF.Abs(currentValue - next) < 0.002f ? currentValue : next;
    }

    /// <summary>In cubic metres; written anew only when its last digit has changed.</summary>
    public void ShowAmount()
    {
        const int OneDigit = 10, TwoDigits = 100;
        if (!labelAmount || fillStateProvider.Length == 0) return;
        double amount = 0, most = 0;
        foreach (IKrFillState holder in fillStateProvider)
        {
            // A bed counts in units that are worth less than a cubic metre until the company has learned to load well.
            float worth = holder is KrBulkCargoComponent ? KrSkillSystem.SkillProperties.GetEarthCapacityFactor() : 1;
            amount = amount + holder.CurrentFillAmount * worth;
            most = most + holder.MaxFillAmount * worth;
        }
        int parts = most < 1 ? TwoDigits : OneDigit;
        int rounded = (int)Math.Round(amount * parts);
        if (rounded == shownAmount) return;
        shownAmount = rounded;
        string digits = KrMachineFigures.FormatOf(most);
        labelAmount.Content = KrText.hud_LoadAmount.Translate(((float)rounded / parts).ToString(digits, KrTextManager.currentLanguage),
            most.ToString(digits, KrTextManager.currentLanguage));
    }
}
