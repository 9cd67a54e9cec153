using Kr.Localization;
using Kr.Mission;
using Kr.UI;

namespace Kr.Content.Missions;

/// <summary>Looks at machine and work, and decides what the player is told.</summary>
internal abstract class HintGuide : IKrHintGuide
{
    private static readonly Func<KrMissionCondition, bool> isDue = static _ => true;

    public virtual KrMissionHint? Look(KrMissionCondition task) => Decide(task) is { } word ? Say(word) : null;

    public virtual void Forget() { }

    /// <returns>Null while the player knows best.</returns>
    protected internal abstract Word? Decide(KrMissionCondition task);

    private static KrMissionHint Say(Word word)
    {
        string words = word.Text.Translate(word.Detail);
        bool isOnTheWay = word is { Goal: not null, IsSpot: false, IsThere: false };
        // That key also takes back what it does: who still read it a moment later would press it twice.
        bool takesOrLetsGo = ControlIcons.IsIn(words, "Hook");
        return new(word.Text, isDue)
        {
            Control = isOnTheWay || takesOrLetsGo ? KrUIVirtualInput.InputElement.None : ControlIcons.LeverIn(words),
            IsAim = word.IsAim || takesOrLetsGo,
            IsSpot = word.IsSpot,
            Detail = _ => word.Detail,
            Goal = word.Goal is { } goal ? _ => goal : null,
            Stand = word.Stand is { } corners ? _ => corners() : null,
            IsRoomy = word.IsRoomy,
            MenuEntry = EntryOf(word.Text) is null ? null : () => EntryOf(word.Text)!.Value, // a screed unfolds meanwhile
        };
    }

    /// <summary>The entry of a menu of which a text speaks.</summary>
    private static KrText? EntryOf(KrText text) => text switch
    {
        KrText.Hint_buyHere => KrText.enterLocation,
        KrText.Hint_strap or KrText.Hint_unstrap or KrText.Hint_strapTrailer or KrText.Hint_unstrapTrailer => KrText.toggleCargoFixation,
        KrText.Hint_packUp or KrText.Hint_packUpForNext => KrText.foldCrane,
        KrText.Hint_couple or KrText.Hint_otherTrailer => KrText.toggleCoupling,
        KrText.Hint_foldPump => KrText.foldBoom,
        KrText.Hint_chuteOut or KrText.Bucket_chuteIn => KrText.toggleChuteExtension,
        KrText.Crane_pour => KrText.toggleConcretePouring,
        KrText.Drill_unfold => KrText.toggleExtension,
        KrText.Drill_fullEmpty => KrText.rotaryDrillingUnload,
        KrText.Tool_mill => KrText.toggleMilling,
        KrText.Tool_pave => RoadCoach.IsUnfolded ? KrText.togglePaving : KrText.toggleExtension,
        KrText.Tool_smooth => KrText.toggleCompacting,
        _ => null,
    };
}
