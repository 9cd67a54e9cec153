using Kr.Localization;

namespace Kr.UI;

public sealed partial class KrUIConfirmWindow
{
    /// <summary>A question, a notice to be acknowledged, or a plain text.</summary>
    public sealed class KrUIConfirmWindowData : KrUIWindowData
    {
        /// <summary>Popup has one button, Confirm has two, and Info has none, except for a gamepad: a press anywhere closes it.</summary>
        public enum DataType { Popup = 0, Confirm = 1, Info = 2 }

        public string header = "", text, textAccept = "", textCancel = "";
        public Action? actionAccept, actionCancel;
        public DataType dataType;

        /// <summary>
        /// More answers, in rows above the two buttons. A question that has them can do without a caption for accepting, and so without
        /// that button.
        /// </summary>
        public Choice[] choices = [];

        /// <summary>
        /// On a gamepad Y accepts in place of A, which players press without reading; on a keyboard Enter cancels until they choose.
        /// </summary>
        public bool useSecureConfirm;

        /// <summary>The second button is an offer, not a refusal: on a gamepad it is Y, and B only closes the window.</summary>
        public bool isCancelAnOffer;

        /// <summary>An answer that a line below it explains.</summary>
        public readonly record struct Choice(string Text, string Details, Action? Action);

        public override KrUISoundId WindowOpenSound => KrUISoundId.WINDOW_DISRUPTIVE;

        public KrUIConfirmWindowData(string text, Action? actionAccept = null)
        {
            this.text = text;
            this.actionAccept = actionAccept;
            textAccept = KrText.okay.Translate();
            dataType = DataType.Info;
        }

        public KrUIConfirmWindowData(string header, string text, Action? actionAccept, string textAccept) =>
            (this.header, this.text, this.actionAccept, this.textAccept) = (header, text, actionAccept, textAccept);

        public KrUIConfirmWindowData(string header, string text, Action? actionAccept, Action? actionCancel, string textAccept,
            string textCancel, int windowID = 0)
            : this(header, text, actionAccept, textAccept)
            {
                this.actionCancel = actionCancel;
                this.textCancel = textCancel;
                this.windowID = windowID;
                dataType = DataType.Confirm;
            }
    }
}
