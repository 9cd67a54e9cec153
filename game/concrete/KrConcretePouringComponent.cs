using Kr.Localization;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>
/// The outlet of a drum or bucket. Concrete falls as unseen grains, and each that lands in a form, a bucket or a plant's tip takes a
/// portion along.
/// </summary>
public partial class KrConcretePouringComponent : KrMachineComponent
{
    public const float USUAL_PARTICLE_VOLUME = 0.01f;

    private const int MessageId = -78;

    /// <summary>Throws the grains.</summary>
    public KrGrainEmitter? componentParticleSystem;

    /// <summary>A pump's hanging hose. It swings down to pour.</summary>
    public KrHingeLockComponent? hose;
    public KrRotaryComponent? mixerDrum;

    /// <summary>Degrees per second; the sign tells the way.</summary>
    public float drumMixingSpeed = 0.5f, drumPouringSpeed = -1;

    /// <summary>The player may leave the machine while it pours.</summary>
    [Unused] public bool pouringWhenInactive;

    /// <summary>Cubic metres that a grain carries.</summary>
    public float particleVolume = USUAL_PARTICLE_VOLUME;

    /// <summary>Seconds from the switch until concrete comes or stops.</summary>
    public float pouringDelay = 0.5f;

    /// <summary>Seconds after which an empty holder switches itself off.</summary>
    public float disableIfEmptyTime = 1;

    /// <summary>Parts that have to be unfolded before concrete may come.</summary>
    public KrBlockerComponents[] checkComponents = [];

    public readonly KrComponentSoundDataHodler soundData = new();

    private IKrFillState? fillstateProvider;
    private double pouringTimer;
    private float wasEmptyTimer, targetSoundState;

    /// <summary>The boom was unfolded since the machine last drove. It may be folded again while it works.</summary>
    private bool reachedExtendedBoomState;

    /// <summary>A bucket that is full shows so, once.</summary>
    private bool showExternalFillState;

    public bool IsPouring { get; private set; }

    /// <summary>The last concrete went into a bucket or a plant's tip, not into a form.</summary>
    public bool LastWasGatherer { get; private set; }

    private static bool IgnoresRules => KrAdministration.Instance && KrAdministration.Instance.ignoreMovementComponentRules;

    private bool IsHolderEmpty => !fillstateProvider.IsAlive() || fillstateProvider.FillState <= 0;

    public override void InitComponent()
    {
        LastWasGatherer = false;
        FindExtension();
        SetUpEmitters();
    }

    public void SetFillStateProvider(IKrFillState provider)
    {
        fillstateProvider = provider;
        if (mixerDrum) UpdateDrumSpeed();
    }

    /// <summary>The player's switch.</summary>
    public void TogglePouring()
    {
        if (IsPouring || IgnoresRules || CanPour) EnablePouring(!IsPouring);
        else TellWhereToPour();
    }

    public void EnablePouring(bool enable)
    {
        if (enable && !IgnoresRules && !IsBoomUnfolded())
        {
            KrUIWindowController.ShowMessageWindow(KrText.extendBoomConcrete, 2);
            return;
        }
        IsPouring = enable;
        pouringTimer = Clock.Now + pouringDelay;
        if (enable && IsHolderEmpty)
        {
            Tell(KrText.containerEmpty);
            IsPouring = false;
        }
        else if (enable) showExternalFillState = true;
        if (hose) SwitchHose(hose);
        EnableChuteParticles(IsPouring, lastExtensionState == 1);
    }

    private bool IsBoomUnfolded()
    {
        if (Array.TrueForAll(checkComponents, static part => part.Check())) reachedExtendedBoomState = true;
        return reachedExtendedBoomState;
    }

    private void SwitchHose(KrHingeLockComponent hose)
    {
        if (IsPouring) hose.LockHinge(false);
        else EnableEmission(false);
    }

    public override void UpdateComponent()
    {
        LookBelow();
        AnswerAction();
        if (IsPouring) Pour();
        else Rest();
        if (mixerDrum) UpdateDrumSpeed();
        if (Extension.IsAlive()) CheckExtension();
        soundData.soundVelocity = 0;
        soundData.soundState = float.Lerp(soundData.soundState, targetSoundState, MathF.Min(1, Clock.Delta));
    }

    private void Pour()
    {
        targetSoundState = 1;
        if (Clock.Now > pouringTimer)
        {
            if (!IsHolderEmpty)
            {
                wasEmptyTimer = 0;
                EnableEmission(!hose || HangsDown(hose));
            }
            else if ((wasEmptyTimer += Clock.Delta) >= disableIfEmptyTime)
            {
                wasEmptyTimer = 0;
                Tell(KrText.containerEmpty);
                EnablePouring(false);
                return;
            }
        }
        if (IgnoresRules || CanPour) return;
        TellWhereToPour();
        EnablePouring(false);
    }

    private static bool HangsDown(KrHingeLockComponent hose)
    {
        const float Straight = 0.95f;
        return -hose.Transform.Forward.Y > Straight;
    }

    private void Rest()
    {
        targetSoundState = 0;
        if (Clock.Now <= pouringTimer) return;
        if (!hose) EnableEmission(false);
        else if (!hose.isLocked) hose.LockHinge(true);
    }

    public override void FixedUpdateComponent() => soundData.ProcessAudio();

    public void UpdateDrumSpeed()
    {
        if (mixerDrum) mixerDrum.TargetSpeed = IsPouring ? -drumPouringSpeed : IsHolderEmpty ? 0 : -drumMixingSpeed;
    }

    /// <summary>Only the drum goes on turning while the machine rests.</summary>
    public override void OnUpdate() => UpdateDrumSpeed();

    public override void ResetComponent(ResetObjectType setType)
    {
        LastWasGatherer = false;
        if (IsPouring) EnablePouring(false);
        if (visualStateExtension is { State: 1 }) visualStateExtension.ToggleExtension();
    }

    private static void Tell(KrText text) => KrUIWindowController.ShowMessageWindow(text, 3, MessageId);

    /// <summary>A part that has to stand out further than this.</summary>
    public readonly record struct KrBlockerComponents(KrMovementComponent baseComponent, float reachState)
    {
        public bool Check() => baseComponent.state > reachState;
    }
}
