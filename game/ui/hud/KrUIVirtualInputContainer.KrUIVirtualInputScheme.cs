/*
 * Gathers what one machine state needs on the screen: a set of control flags, and for each axis
 * the icon type of what it moves. The enclosing container holds one scheme per state and passes it
 * the components that work in that state. Adding a component turns its axis name into a control
 * flag and stores its icon type under the same axis. Once the components are in, SetupIcons hands
 * the stored types to a thumbstick or slider, so a component added later shows its icons after
 * another SetupIcons call.
 */
using Kr.MachineSystem;
using static Kr.KrInputManager;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.UI;

public partial class KrUIVirtualInputContainer
{
    /// <summary>The controls of one machine state, with the icons of what they move.</summary>
    public sealed class KrUIVirtualInputScheme
    {
        /// <summary>
        /// Flags are only ever added, for example Button_Brake (4) and Slider_Steer (16) give 20.
        /// </summary>
        public InputElement activeElements;
        /// <summary>
        /// An axis that no component uses stays at None, and the control then hides the icons for
        /// it.
        /// </summary>
        public IconType iconsSliderAdditional, iconsSliderHorizontal, iconsThumbstickLeftHorizontal, iconsThumbstickLeftVertical,
            iconsThumbstickRightHorizontal, iconsThumbstickRightVertical, iconsThumbstickAdditionalHorizontal,
            iconsThumbstickAdditionalVertical;

        /// <summary>The layout reads the upright axes reversed.</summary>
        public bool swapIconsOnSAE, swapIconsOnISO;

        /// <summary>A gamepad uses its shoulder buttons instead of the right stick.</summary>
        public bool hasRearLever;

        /// <summary>
        /// Read anew at each use. Axes are picked under the layout valid while components are
        /// added, the swap under the one valid in SetupIcons, so a scheme filled before a change of
        /// layout keeps its old axes.
        /// </summary>
        private static KrGameSettings.KrMachineInputMode Layout => KrGameSettings.DataInstance.inputMode;

        /// <summary>
        /// Sets the flag alone and stores no icons, which suits buttons.
        /// </summary>
        public void AddInputElement(InputElement inputElement) => activeElements |= inputElement;

        public void AddInputElement(KrMovementComponent component)
        {
            // These flags hold for the whole scheme: one component that asks for a swap or the
            // rear lever is enough, and later ones can't take it back.
            swapIconsOnSAE |= component.swapSAEAxisInputDirection;
            swapIconsOnISO |= component.swapDefaultAxisForISO;
            hasRearLever |= component.isOnRearLever;
            // ISO shares the default axis here; its difference lies in swapIconsOnISO.
            string axis = Layout == KrGameSettings.KrMachineInputMode.SAE_Euro
                ? component.inputAxis_SaeEuro
                : component.inputAxis_krDefault;
            // There the D-pad is needed for the lists of machines and places.
            if (KrAdministration.IsConsole && axis == InputData.AXIS_DPAD_VERTICAL) axis = InputData.AXIS_THUMBSTICKRIGHT_VERTICAL;
            // With the console's change of axis, the component lights Thumbstick_Right instead of
            // Slider_Vertical, and its icons go to the right stick as well.
            Add(axis, component.iconType);
        }

        /// <summary>
        /// A hook component has one axis for all layouts, so neither the layout nor the console
        /// changes it here.
        /// </summary>
        public void AddInputElement(KrHookMovementComponent component)
        {
            swapIconsOnSAE |= component.swapSAEAxisInputDirection;
            swapIconsOnISO |= component.swapISOAxisInputDirection;
            Add(component.inputAxis, component.iconType);
        }

        private void Add(string axis, IconType iconType)
        {
            // An unknown axis gives Undefined, which is 0 and adds no flag; StoreIcons ignores it
            // too.
            activeElements |= GetInputElementFromAxis(axis);
            StoreIcons(axis, iconType);
        }

        /// <summary>Undefined for an axis that no control on the screen pushes.</summary>
        public static InputElement GetInputElementFromAxis(string axisName) => axisName switch
        {
            InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL or InputData.AXIS_THUMBSTICKLEFT_VERTICAL => InputElement.Thumbstick_Left,
            InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL or InputData.AXIS_THUMBSTICKRIGHT_VERTICAL => InputElement.Thumbstick_Right,
            InputData.AXIS_DPAD_HORIZONTAL_ADDITIONAL or InputData.AXIS_DPAD_VERTICAL_ADDITIONAL => InputElement.Thumbstick_Additional,
            InputData.AXIS_DPAD_VERTICAL => InputElement.Slider_Vertical,
            InputData.AXIS_DPAD_HORIZONTAL => InputElement.Slider_Horizontal,
            _ => InputElement.Undefined,
        };

        /// <summary>
        /// When two components share an axis, the one added last decides the icons.
        /// </summary>
        public void StoreIcons(string axisName, IconType iconType)
        {
            switch (axisName)
            {
                case InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL: iconsThumbstickLeftHorizontal = iconType; break;
                case InputData.AXIS_THUMBSTICKLEFT_VERTICAL: iconsThumbstickLeftVertical = iconType; break;
                case InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL: iconsThumbstickRightHorizontal = iconType; break;
                case InputData.AXIS_THUMBSTICKRIGHT_VERTICAL: iconsThumbstickRightVertical = iconType; break;
                case InputData.AXIS_DPAD_HORIZONTAL_ADDITIONAL: iconsThumbstickAdditionalHorizontal = iconType; break;
                case InputData.AXIS_DPAD_VERTICAL_ADDITIONAL: iconsThumbstickAdditionalVertical = iconType; break;
                case InputData.AXIS_DPAD_VERTICAL: iconsSliderAdditional = iconType; break;
                case InputData.AXIS_DPAD_HORIZONTAL: iconsSliderHorizontal = iconType; break;
            }
        }

        public void SetupIcons(KrUIVirtualThumbstick thumbstick)
        {
            // Each swap counts only under its own layout: with swapIconsOnSAE alone set, ISO
            // leaves the icons as they are. The thumbstick applies it to the vertical pair only.
            bool swaps = swapIconsOnSAE && Layout == KrGameSettings.KrMachineInputMode.SAE_Euro
                || swapIconsOnISO && Layout == KrGameSettings.KrMachineInputMode.ISO;
            switch (thumbstick.inputElement)
            {
                case InputElement.Thumbstick_Left:
                    thumbstick.SetIcons(iconsThumbstickLeftHorizontal, iconsThumbstickLeftVertical, swaps);
                    break;
                case InputElement.Thumbstick_Right:
                    thumbstick.SetIcons(iconsThumbstickRightHorizontal, iconsThumbstickRightVertical, swaps);
                    // Called with false too, so that a stick that served a machine with a rear
                    // lever gets its former key icon back.
                    thumbstick.ShowRearLever(hasRearLever);
                    break;
                case InputElement.Thumbstick_Additional:
                    thumbstick.SetIcons(iconsThumbstickAdditionalHorizontal, iconsThumbstickAdditionalVertical, swaps);
                    break;
            }
        }

        /// <summary>
        /// Every slider other than Slider_Horizontal gets the icons of the vertical D-pad axis.
        /// </summary>
        public void SetupIcons(KrUIVirtualSlider slider) =>
            slider.SetIcons(slider.inputElement == InputElement.Slider_Horizontal ? iconsSliderHorizontal : iconsSliderAdditional);
    }
}
