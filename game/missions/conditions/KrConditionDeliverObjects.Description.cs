using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Mission;

public sealed partial class KrConditionDeliverObjects
{
    public override Type MetaDataType => typeof(KrConditionDeliverObjectsMetaData);

    protected override KrText HeaderText => HasSlots ? KrText.ConditionDeliverObjects_h2 : KrText.ConditionDeliverObjects_h1;

    protected override KrText DescriptionText => HasSlots ? KrText.positionObjectsDescription : KrText.deliverObjectsDescription;

    public override string GetSpecificDescription() =>
        CreateDescription(deliverMethod, cargoIDs, cargoAmounts, locationID, useCustomSourceLocation ? sourceLocationID : "");

    internal static string CreateDescription(DeliverMethod method, List<string> cargoIDs, List<int> cargoAmounts, string locationID,
        string source)
    {
        if (method == DeliverMethod.Undefined) return "";
        bool hasSlots = method == DeliverMethod.Position;
        IEnumerable<(string Cargo, int Amount)> pieces = hasSlots
            ? cargoIDs.GroupBy(static id => id).Select(static same => (same.Key, same.Count()))
            : cargoIDs.Zip(cargoAmounts);
        string list = string.Join('\n', pieces.Select(static piece => $"- {piece.Amount}x {KrUIHelper.GetColoredCargoName(piece.Cargo)}"));
        string target = method == DeliverMethod.Location
            ? KrUIHelper.GetColoredLocationName(locationID)
            : KrUIHelper.GetColoredMarkedArea();
        if (source.Length == 0)
            return (hasSlots ? KrText.positionObjectsDescriptionNoSource : KrText.deliverObjectsDescriptionNoSource).Translate(
                target, list);
        return (hasSlots ? KrText.positionObjectsDescription : KrText.deliverObjectsDescription).Translate(target, list,
            KrUIHelper.GetColoredLocationName(source));
    }

    public override void ShowDescription() => ShowWithWay(DescriptionHeader, GetDescription(), null, KrText.okay);

    /// <summary>
    /// Where the pieces are is one way, and where they are wanted another: the player chooses. Whoever only closes the question is led to
    /// the pieces, which come first.
    /// </summary>
    public override void NavigateToLocation()
    {
        KrLocation? source = useCustomSourceLocation && sourceLocationID.Length > 0
            ? KrMissionHelper.GetLocation(sourceLocationID, Mission)
            : null;
        if (source is null || source == location || HasPiecesOnSite || HasLoadedPieces)
        {
            NavigateToTargetLocation();
            return;
        }
        string text = KrText.MissionSelectWaypoint.Translate(KrUIHelper.GetColoredLocationName(sourceLocationID),
            KrUIHelper.GetColoredLocationName(locationID));
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(
            KrText.MissionSelectWaypointHeader.Translate(), text,
            () => KrUIManager.ShowNavigationIndicator(source, showMessage: false), NavigateToTargetLocation,
            KrText.MissionSourceLocation.Translate(), KrText.MissionTargetLocation.Translate()) { isCancelAnOffer = true });
    }

    /// <summary>The load has been brought already, and the way to where it comes from leads nowhere.</summary>
    private bool HasPiecesOnSite => Mission.location is { } site && site.Cargos.Exists(piece => cargoIDs.Contains(piece.data.cargoID));

    /// <summary>The load stands on a truck or trailer.</summary>
    private bool HasLoadedPieces => cargoIDs.Exists(static kind => KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: false)
        .Exists(static piece => piece.obj && piece.obj.owningLoadingComponent is KrCargoAreaMobile));

    public void NavigateToTargetLocation()
    {
        if (HasSlots && positions.Count > 0) KrUIManager.ShowNavigationIndicator(PoseOf(0).position);
        else if (location is { } place) KrUIManager.ShowNavigationIndicator(place, showMessage: false);
    }

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        var record = (KrConditionDeliverObjectsMetaData)metaData;
        record.deliverMethod = deliverMethod;
        record.locationID = locationID;
        record.cargoIDs = [.. cargoIDs];
        record.cargoAmounts = [.. cargoAmounts];
        record.objectSource = objectSource;
        record.useCustomSourceLocation = useCustomSourceLocation;
        record.sourceLocationID = sourceLocationID;
    }
}
