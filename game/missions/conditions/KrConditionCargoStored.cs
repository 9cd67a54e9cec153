/*
 * Counts how often a given cargo goes into the warehouse or out of it and reports the share of the
 * wanted amount. InitCondition restores the count from saved progress and subscribes to the
 * warehouse event, whose handler adds one for each match. CheckCondition turns the count into
 * progress, and Release ends the subscription. The nested record carries the same three values,
 * copied by UpdateMetaData, and shares Describe with the condition.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to put cargo into the company's warehouse, or to take it out.</summary>
public sealed class KrConditionCargoStored : KrMissionCondition
{
    /// <summary>
    /// Restore means taking out: it counts the events whose stored is false.
    /// </summary>
    public enum StoredDirection { Store = 0, Restore = 1 }

    public StoredDirection storedDirection;
    public string cargoID = "";
    public int amount = 1;

    private int processedCargos;
    private bool isSubscribed;

    /// <summary>The warehouse is a menu, and menus pause the game.</summary>
    public override bool UpdateOnGamePausedOverride => true;

    protected override KrText HeaderText => KrText.ConditionCargoStored_h;

    protected override KrText DescriptionText => TextOf(storedDirection);

    public override Type MetaDataType => typeof(KrConditionCargoStoredMetaData);

    public override void ShowDescription() => ShowDescriptionWindow();

    public override string GetSpecificDescription() => Describe(storedDirection, cargoID, amount);

    private static KrText TextOf(StoredDirection direction) => direction == StoredDirection.Store
        ? KrText.ConditionCargoStored_description1 : KrText.ConditionCargoStored_description2;

    private static string Describe(StoredDirection direction, string cargo, int amount) =>
        TextOf(direction).Translate(amount.ToString(), KrUIHelper.GetColoredCargoName(cargo));

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        // The base call comes first; the cast then relies on metaData being of the class that
        // MetaDataType names.
        var record = (KrConditionCargoStoredMetaData)metaData;
        record.storedDirection = storedDirection;
        record.cargoID = cargoID;
        record.amount = amount;
    }

    /// <summary>
    /// Progress is a fraction, so multiplying it by amount may land just below a whole number.
    /// Rounding keeps 2.9999 at 3, where the cast alone would cut it to 2. Without restore data the
    /// count starts at 0.
    /// </summary>
    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        // The count isn't saved by itself; it follows from how far the goal was reached.
        processedCargos = restoreData is null ? 0 : (int)MathF.Round(restoreData.progress * amount);
        KrEvents.CargoStored += OnCargoStoredEvent;
        isSubscribed = true;
        return false;
    }

    private void OnCargoStoredEvent(KrCargoStoredArgs args)
    {
        // The id has to match exactly. Moves in the other direction are ignored and don't lower
        // the count, so storing, taking out and storing again makes 2 for Store.
        if (args.cargoID == cargoID && args.stored == (storedDirection == StoredDirection.Store)) processedCargos++;
    }

    /// <summary>
    /// 3 of 4 give 0.75, and moves beyond the amount lead above 1. An amount of 0 or less counts as
    /// fulfilled at once, which also avoids dividing by zero.
    /// </summary>
    public override float CheckCondition() => amount > 0 ? (float)processedCargos / amount : 1;

    public override void OnResetCondition() => processedCargos = 0;

    protected override void Release()
    {
        // The flag makes a second call harmless and is cleared in either case.
        if (isSubscribed) KrEvents.CargoStored -= OnCargoStoredEvent;
        isSubscribed = false;
    }

    /// <summary>
    /// Found by its full type name, outer class included, so neither may be renamed.
    /// </summary>
    public sealed class KrConditionCargoStoredMetaData : KrMissionConditionMetaData
    {
        public StoredDirection storedDirection;
        public string cargoID = "";
        public int amount;

        public override string GetSpecificDescription() => Describe(storedDirection, cargoID, amount);

        /// <summary>
        /// The three own fields come before the base's, and records already written keep that
        /// order.
        /// </summary>
        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref storedDirection);
            fields.Of(ref cargoID);
            fields.Of(ref amount);
            base.Fields(fields);
        }
    }
}
