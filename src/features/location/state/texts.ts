export const locationTexts = {
  DELIVER_TO: 'Delivering to',
  ENABLE_LOCATION: 'Enable location for a better experience',
  CHOOSE_LOCATION_TITLE: 'Choose your location',
  LOCATION_HELP_TEXT:
    'Please share your location to know estimated date of delivery and special offers in your area',
  LOGIN_TO_SELECT_ADDRESS: 'Login to select a saved address',
  SELECT_FROM_ADDRESSES: 'Select from saved addresses',
  ENTER_PINCODE: 'Enter your pincode',
  LATLONG_TITLE: 'Share your current location',
  Enable_Location_Message:
    'Looks like location services are disabled on your device. Please enable location services to proceed',
  NON_SERVICEABLE_PINCODE_MESSAGE: "We're sorry! This pincode is either invalid or not-serviceable",
  FAILED: 'An unexpected error occurred.',
} as const;
