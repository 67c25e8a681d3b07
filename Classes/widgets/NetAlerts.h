#pragma once

// From here on the services' messages stand in alerts.
void showNetAlerts();
