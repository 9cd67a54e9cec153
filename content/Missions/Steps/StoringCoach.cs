using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Looks on while cargo is lifted onto the player's truck, strapped down, driven home and put into the warehouse, by crane or by forks.
/// </summary>
internal sealed class StoringCoach(KrText find, string[] kinds) : CraneErrand
{
    private readonly Vector3 home = Layout.Shared["HomebaseEVO1"].FromMiddle(0);

    /// <param name="find">Told while the player is away from a piece that isn't on the truck.</param>
    /// <param name="kinds">Of the mission's own cargo.</param>
    public static Act Storing(KrText find, params string[] kinds) => Coaches.Coach(() => new StoringCoach(find, kinds));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        const float Yard = 35; // metres from its middle to its edge
        if (Pieces.TrueForAll(piece => KrUtil.Distance2d(piece.Position, home) < Yard)) return KrText.Straps_send;
        if (Pieces.TrueForAll(static piece => piece.IsLoaded)) return BringHome();
        bool isHeld = Pieces.Exists(static piece => piece.IsHooked || piece.IsForked);
        if (!isHeld && IsFar(NearestLeft(task))) return GoCloser(Crane, Word.To(NearestLeft(task), find));
        if (Crane is not { } crane) return When.PlayersPart<KrCargoForkLiftComponent>() ? null : KrText.Hint_craneMachine;
        if (!crane.Load) return TakeUp(crane);
        return When.GoodsBed is var bed && bed ? LoadOnto(bed, crane) : crane.GetReady();
    }

    private Word BringHome()
    {
        if (!When.GoodsBed) return KrText.Hint_craneMachine;
        if (!Pieces.TrueForAll(static piece => piece.IsFixated)) return KrText.Straps_strap;
        return PackUp() ?? Word.To(home, KrText.Straps_home);
    }

    private bool IsFar(Vector3 place) => Crane is TruckCrane truck && !truck.Reaches(place) || KrUtil.Distance2d(When.Player, place) > NEAR;

    protected override Vector3? FindPlace(KrMissionCondition task, PlayersCrane crane, KrCargoObject load) => RoomOnOwnBed(load);

    protected override IEnumerable<KrCargoManager.CargoRef> FindPieces(KrMissionCondition task) =>
        Pieces.Where(static piece => !piece.IsLoaded);

    /// <summary>All that isn't in the warehouse yet.</summary>
    private List<KrCargoManager.CargoRef> Pieces => [.. kinds.SelectMany(static kind =>
        KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: false)).Where(static piece => piece.data.isMissionObject)];
}
