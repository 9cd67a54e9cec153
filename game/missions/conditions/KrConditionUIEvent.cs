/*
 * Waits for one particular interface event. InitCondition asks the UI manager to set the event up
 * and, unless that already settles the matter, listens until an event of the same type arrives.
 * CheckCondition reports the flag set by the handler, and Release undoes both the subscription and
 * the setup. The event type also selects the texts, here and in the metadata record.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;
using EventType = Kr.Events.KrUIEventArgs.KrUIEventType;

namespace Kr.Mission;

/// <summary>The player has to open or close a part of the interface. The button that leads there is shown.</summary>
public sealed class KrConditionUIEvent : KrMissionCondition
{
    public EventType eventType;

    /// <summary>No button is shown.</summary>
    public bool eventOnly;

    private bool triggered, initialized;

    public override string InfoText => eventType.ToString();

    public override Type MetaDataType => typeof(KrConditionUIEventMetaData);

    protected override KrText HeaderText => KrText.ConditionUIEvent_h;

    /// <summary>
    /// The key is looked up by the name of the enum member, so renaming a member changes which text
    /// is found.
    /// </summary>
    protected override KrText DescriptionText => KrTextManager.GetLocaKey(eventType.ToString());

    public override void ShowDescription() => ShowDescriptionWindow();

    public override string GetSpecificDescription() => KrTextManager.GetTranslation(eventType);

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        ((KrConditionUIEventMetaData)metaData).eventType = eventType;
    }

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        triggered = false;
        // True ends the matter here: nothing is subscribed and initialized stays false, so Release
        // will not call ClearUIEvent.
        if (KrUIManager.SetupUIEvent(eventType, eventOnly)) return true;
        KrEvents.UIEvent += OnUIEvent;
        initialized = true;
        return false;
    }

    private void OnUIEvent(KrUIEventArgs args)
    {
        // Once triggered, further events are ignored, so the message below comes at most once
        // until the condition is reset or started again.
        if (triggered || args.eventType != eventType) return;
        triggered = true;
        if (KrUIManager.ActiveMenu && !UpdateOnGamePaused && !KrActionCoach.LooksOnAt(this)) TellThatItIsSeen();
    }

    /// <summary>The mission goes on when the menu has closed. Until then nothing else would say that no more is wanted there.</summary>
    private static void TellThatItIsSeen()
    {
        string text = KrText.highlightSeen.Translate();
        KrUIWindowController.ShowMessageWindow(text, KrUIMessageWindow.KrUIMessageWindowData.TimeToRead(text));
    }

    /// <summary>
    /// HasMachineToGet is enough even if no event has come. It is read afresh at each check,
    /// whereas triggered stays set until a reset or a new start.
    /// </summary>
    public override float CheckCondition() => triggered || HasMachineToGet ? 1 : 0;

    public override void OnResetCondition() => triggered = false;

    protected override void Release()
    {
        // Makes a second call harmless and skips the clean-up when InitCondition did not
        // subscribe.
        if (!initialized) return;
        initialized = false;
        KrEvents.UIEvent -= OnUIEvent;
        // Has to name the same pair that SetupUIEvent was given, so eventType and eventOnly must
        // not change while the condition runs. Without a manager instance only the unsubscribing
        // is done.
        if (KrUIManager.Instance) KrUIManager.ClearUIEvent(eventType, eventOnly);
    }

    public sealed class KrConditionUIEventMetaData : KrMissionConditionMetaData
    {
        public EventType eventType;

        public override string GetSpecificDescription() => KrTextManager.GetTranslation(eventType);

        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref eventType);
            base.Fields(fields);
        }
    }
}
