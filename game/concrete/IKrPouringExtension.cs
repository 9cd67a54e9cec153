using Kr.Localization;

namespace Kr.MachineSystem;

/// <summary>A part of a concrete machine that the player folds out, such as a chute or a cover.</summary>
public interface IKrPouringExtension
{
    KrText ContextMenuText { get; }

    /// <summary>0 folded, 1 folded out, other values on the way.</summary>
    int State { get; }

    void ToggleExtension();
}
