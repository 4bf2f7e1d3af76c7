/*
 * Tells battles apart by kind; PVE is 0, the default value.
 */
namespace Brindlecove;

public enum BATTLE_MODE { PVE, PVP, REVENGE, AVENGE }
