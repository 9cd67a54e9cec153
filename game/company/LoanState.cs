/*
 * Tells loans apart; LoanPackage.Available accepts only NORMAL and RUNNING.
 */
namespace Kr;

public enum LoanState { NORMAL = 0, RUNNING = 1, NOT_AVAILABLE = 2, LOCKED = 3 }
