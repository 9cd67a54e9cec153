using Kr.Persistence;

namespace Kr;

/// <summary>A building that the player can add to the home base of one stage.</summary>
public abstract partial class KrHomebaseExtension(KrEVOStage location, float price)
{
    public enum ExtensionState { Locked = 0, Unlocked = 1, Built = 2 }

    public KrEVOStage Location { get; } = location;

    /// <summary>What it costs each month.</summary>
    public int MaintainanceCost { get; set; } = KrMoney.Round(KrMoney.Round(price) * 0.1f);

    public ExtensionState State { get; private set; }

    public bool IsBuilt() => State == ExtensionState.Built;

    /// <summary>Extensions of a stage that the player has reached are unlocked by asking.</summary>
    public bool IsLocked()
    {
        if (KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage < Location) return State == ExtensionState.Locked;
        if (!IsBuilt()) State = ExtensionState.Unlocked;
        return false;
    }

    public void ChangeState(ExtensionState state) => State = state;
}
