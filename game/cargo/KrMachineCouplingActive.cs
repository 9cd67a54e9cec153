using Kr.Localization;
using Kr.Sound;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>The half of a coupling on the machine that tows.</summary>
public partial class KrMachineCouplingActive : KrMachineCoupling
{
    private const int CanCoupleMessageID = -82;

    private KrUIMessageWindow.KrUIMessageWindowData? notice;

    /// <summary>A trailer within reach is marked above this point.</summary>
    [Unused] public Transform? indicatorTarget;

    /// <summary>What is heard when the halves are joined and parted.</summary>
    public readonly KrComponentSoundDataHodler soundData = new();

    public Vector3 IndicatorPosition => (indicatorTarget ?? Transform).Position;

    public override KrCouplingPart CouplingPart => KrCouplingPart.Active;

    public override bool CanConnectCoupling(KrMachineCoupling targetCoupling) =>
        !IsConnected && !targetCoupling.IsConnected && !machine.HasConnectedPassiveCoupling
        && !targetCoupling.machine.HasConnectedActiveCoupling;

    public override bool CanDisconnectCoupling() => IsConnected && ConnectedCoupling!.CanDisconnectCoupling();

    public override void SetupConnection(KrMachineCoupling targetCoupling)
    {
        TakeNoticeBack();
        ConnectedCoupling = targetCoupling;
        machine.SetConnectedPassiveCoupling(targetCoupling, connect: true);
        soundData.DispatchSoundEvent(SoundEvent.On);
    }

    public override void ClearConnection(KrMachineCoupling targetCoupling)
    {
        ConnectedCoupling = null;
        machine.SetConnectedPassiveCoupling(targetCoupling, connect: false);
        soundData.DispatchSoundEvent(SoundEvent.Off);
    }

    public override bool ConnectCoupling(KrMachineCoupling? targetCoupling) => true;

    public override bool DisconnectCoupling(bool skipChecks) =>
        IsConnected && (skipChecks || CanDisconnectCoupling()) && ConnectedCoupling!.DisconnectCoupling(skipChecks);

    public override void FixedUpdateComponent() => soundData.ProcessAudio();

    /// <summary>The player's button: joins what is within reach, or lets go.</summary>
    public void ToggleMachineConnection()
    {
        if (IsConnected) ConnectedCoupling!.DisconnectCoupling(skipChecks: false);
        else if (IsTriggered) TriggeredCoupling!.ConnectCoupling(this);
    }

    /// <summary>A towed machine's half has come within reach.</summary>
    public void SetTriggeredCoupling(KrMachineCoupling targetCoupling)
    {
        if (!CanConnectCoupling(targetCoupling)) return;
        TriggeredCoupling = targetCoupling;
        targetCoupling.TriggeredCoupling = this;
        if (machine == KrMachineManager.CurrentMachine && KrAdministration.GameRunning) TellOf(targetCoupling.machine);
    }

    private void TellOf(KrMachine trailer)
    {
        if (!KrTextManager.isInitialized) return;
        string name = KrTextManager.GetTranslation(trailer.data.machineID);
        string key = KrInputManager.IsControllerActive ? "X" : Keyboard.NameOf(KrInputManager.KeyMachineMenu);
        TakeNoticeBack();
        notice = new(KrText.hud_CanCouple.Translate(name, key, KrText.toggleCoupling.Translate()), 5, CanCoupleMessageID);
        KrUIWindowController.ShowMessageWindow(notice);
    }

    /// <summary>Once the trailer is coupled or out of reach, the notice would be wrong.</summary>
    private void TakeNoticeBack()
    {
        if (notice is not null) KrUIWindowController.TakeBack(notice);
        notice = null;
    }

    public void RemovedTriggeredCoupling(KrMachineCoupling targetCoupling)
    {
        if (targetCoupling != TriggeredCoupling) return;
        TakeNoticeBack();
        TriggeredCoupling = targetCoupling.TriggeredCoupling = null;
    }

    /// <summary>Free trailers are marked while the player drives something that can take them.</summary>
    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        if (!IsConnected && machine.IsPlayers) KrMachineManager.DrawPassivCouplings = IsStateActive;
    }
}
