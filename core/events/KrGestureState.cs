/*
 * Lists the states of a gesture; None is zero, so a field never set reads as None.
 */
namespace Kr.Events;

public enum KrGestureState { None = 0, Began = 1, Recognized = 2, Failed = 3 }
